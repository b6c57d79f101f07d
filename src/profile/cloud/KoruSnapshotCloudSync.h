#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "foundation/requests/CloudSyncRequests.h"
#include "profile/cloud/CloudFileIO.h"
#include "records/KoruFileIOCloudSync.h"

#include <deque>
#include <functional>
#include <memory>

// All synced files as one snapshot, which the player's devices hand to each other through the server. Each
// side knows on which snapshot both agreed last. Who has changed nothing since takes the newer one; when both
// have changed something, the player chooses.
class KoruSnapshotCloudSync : public KoruFileIOCloudSync {
public:
    static constexpr const char* MESSAGE_CONFLICT_RESOLVED = "MessageConflictResolved";
    using Data = ProtoModels::CloudSyncData;
    using Request = std::shared_ptr<CloudSyncRequest>;
    using OnComplete = ServerRequest::OnComplete;

    // Both sides hold progress that the other does not have. Open until one is chosen or a later request asks
    // anew.
    class CloudSyncConflict {
    public:
        CloudSyncConflict(KoruSnapshotCloudSync& sync, std::shared_ptr<Data> serverData)
            : serverData(std::move(serverData)), sync(sync) {}
        const std::shared_ptr<Data> serverData;

        bool isResolved() const { return isResolved_; }
        void CancelConflict() { isResolved_ = true; }
        void ResolveConflictUsingServerVersion();
        void ResolveConflictUsingLocalVersion();

    private:
        KoruSnapshotCloudSync& sync;
        bool isResolved_ = false;
    };

    KoruSnapshotCloudSync();
    ~KoruSnapshotCloudSync() override { watch.Stop(); }
    // For a player who begins on this device, before it has a cloud: he has agreed on nothing.
    static void Forget();

    // Without the player's leave nothing is noted down, and so nothing is ever sent.
    KoruFileIO& GetDefaultFileIO() override;
    KoruFileIO* GetCloudFileIO() override { return &syncFileIO; }

    // At once, or when the requests before it have ended. The callback decides what becomes of the answer;
    // the usual one hands it to HandleSyncRequestResult.
    void SynchronizeNow(OnComplete onComplete);
    void SynchronizeNow();
    void HandleSyncRequestResult(ServerRequest& request);
    // The part of it that the end of the program can still wait for: the server has what we sent.
    void NoteAccepted(ServerRequest& request);

    bool haveLocalChanges() const;
    bool isSynchronizationInProgress() const { return inProgressRequest != nullptr; }
    bool isInConflict() const { return conflict && !conflict->isResolved(); }

    Event<std::shared_ptr<CloudSyncConflict>> onConflict;
    std::function<bool()> canUseCloudSyncDelegate; // a second reason to sync

private:
    static constexpr const char* snapshotSyncFileName = "snapshotSync.bytes";

    void CheckFiles();
    Routine Watch();
    void SynchronizeIfPossible();
    void DoSynchronize(OnComplete onComplete);
    void HandlePendingRequests();
    Request CreateRequest();
    ProtoModels::CloudSyncData GetSnapshotForSync(const std::vector<std::string>& files);
    void UpdateSnapshot();
    void UpdateLastKnownServerValues(int version, const std::string& serverGuid,
                                     const std::string& localGuid);
    void ForgetAgreement(bool hasChanges);
    void SaveActiveSnapshot();
    bool WasHeldHere(const std::string& guid) const;
    void NoteHeld(const std::string& guid);
    void ResolveConflictTakeTheirs(const Data& serverData);
    void ResolveConflictTakeMine(const Data& serverData);

    std::shared_ptr<ProtoModels::SnapshotSyncInfo> activeSnapshot;
    CloudFileIO syncFileIO{[this](const std::string&) { UpdateSnapshot(); }};
    std::deque<OnComplete> pendingSyncRequests;
    Request inProgressRequest;
    bool hasLastFailed = false;
    bool isCutOff = false;               // until the next start: a file is there and cannot be read
    std::shared_ptr<Data> doubtedAnswer; // with an unknown snapshot that the server has named once
    std::shared_ptr<CloudSyncConflict> conflict;
    RoutineHandle watch;
    const std::shared_ptr<bool> life = std::make_shared<bool>(); // answers may come later than our end
};

#include "profile/cloud/KoruSnapshotCloudSync.h"

#include "base/Base64.h"
#include "base/Guid.h"
#include "base/Log.h"
#include "engine/core/Routines.h"
#include "engine/text/Format.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruNotificationCenter.h"
#include "foundation/core/RealTime.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/cloud/ConflictResolver.h"
#include "records/Seal.h"

#include <algorithm>
#include <utility>

using ProtoModels::CloudSyncData;

namespace {

constexpr size_t mostHeldNoted = 2000; // letters

ProtoModels::SnapshotSyncInfo NothingAgreed() {
    ProtoModels::SnapshotSyncInfo info;
    info.localSnapVersion = info.serverSnapSentVersion = info.serverSnapAcceptedVersion = -1;
    return info;
}

bool IsSuccess(const ServerRequest& request) {
    return request.status == ServerRequest::RequestStatus::Success && request.GetResponse<CloudSyncData>();
}

std::string CloudPlayer() {
    const auto* backend = KoruServerRequestsBackend::instance();
    return backend ? backend->cachedPlayerId() : "";
}

bool IsOnDisk(const std::string& file) {
    return KoruFileIO::instance().FileExists(file) || KoruFileIO::instance().ReadCopy(file);
}

using FileContents = std::vector<std::pair<std::string, Bytes>>;

// Nothing of what the server holds when a part of it does not read: half a snapshot is worse than an old one.
std::optional<FileContents> Decode(const CloudSyncData& data) {
    const std::vector<std::string> synced = ConflictResolverBase::SyncedFiles();
    FileContents files;
    for (const auto& file : data.files) {
        const std::string name = file->key.value_or("");
        if (!std::ranges::count(synced, name)) continue; // also names that lead elsewhere
        auto bytes = FromBase64(file->data.value_or(""));
        if (!bytes || !OpenSeal(*bytes)) return std::nullopt;
        const bool isPlayer = name == KoruPlayerSettings::PlayerFilename;
        if (isPlayer && (bytes->empty() || !ProtoIO::LoadFromByteStream<ProtoModels::PlayerModel>(*bytes)))
            return std::nullopt;
        files.emplace_back(name, std::move(*bytes));
    }
    return files;
}

} // namespace

KoruSnapshotCloudSync::KoruSnapshotCloudSync() {
    activeSnapshot = ProtoIO::LoadFromFile<ProtoModels::SnapshotSyncInfo>(snapshotSyncFileName);
    if (!activeSnapshot) {
        activeSnapshot = std::make_shared<ProtoModels::SnapshotSyncInfo>(NothingAgreed());
        // What was earned before there was a cloud, where another device may have been first, counts as new.
        KoruPlayerSettings::instance()->canCloudSync() ? UpdateSnapshot() : SaveActiveSnapshot();
    }
    CheckFiles();
    Routines::Current().Start(watch, Watch(), nullptr);
}

void KoruSnapshotCloudSync::Forget() {
    const auto info = NothingAgreed();
    if (KoruFileIO::instance().FileExists(snapshotSyncFileName))
        ProtoIO::SaveToFile(snapshotSyncFileName, &info);
}

// What begins anew in the place of a lost file must not go over what the server still has.
void KoruSnapshotCloudSync::CheckFiles() {
    bool isLost = false;
    for (const std::string& file : ConflictResolverBase::SyncedFiles())
        if (!ProtoIO::Mend(file)) (KoruFileIO::instance().IsWithheld(file) ? isCutOff : isLost) = true;
    for (const std::string& file : activeSnapshot->files)
        isLost |= !IsOnDisk(file);
    if (isLost) ForgetAgreement(haveLocalChanges());
}

// Changes then have to be weighed against what the server has.
void KoruSnapshotCloudSync::ForgetAgreement(bool hasChanges) {
    *activeSnapshot = NothingAgreed();
    if (hasChanges) activeSnapshot->localGuid = NewGuid();
    SaveActiveSnapshot();
}

KoruFileIO& KoruSnapshotCloudSync::GetDefaultFileIO() {
    const bool canSync = KoruPlayerSettings::instance()->canCloudSync() ||
                         (canUseCloudSyncDelegate && canUseCloudSyncDelegate());
    return canSync ? syncFileIO : KoruFileIOCloudSync::GetDefaultFileIO();
}

bool KoruSnapshotCloudSync::haveLocalChanges() const {
    return activeSnapshot->serverAcceptedGuid != activeSnapshot->localGuid;
}

// Sends what was changed once it has waited long enough.
Routine KoruSnapshotCloudSync::Watch() {
    const ConfigBase& config = *ConfigBase::instance();
    while (true) {
        const float delay =
            hasLastFailed ? config.cloudSyncTimeDelayWhenRequestFails : config.cloudSyncTimeDelay;
        float elapsed = 0;
        do {
            co_await NextFrame{};
            elapsed = haveLocalChanges() ? elapsed + RealTime::deltaTime() : 0;
        } while (!haveLocalChanges() || elapsed < delay || !config.IsSyncEnabledInCurrentScene());
        SynchronizeIfPossible();
        while (isSynchronizationInProgress() || isInConflict())
            co_await NextFrame{};
    }
}

void KoruSnapshotCloudSync::SynchronizeIfPossible() {
    if (!isSynchronizationInProgress() && !isInConflict()) SynchronizeNow();
}

void KoruSnapshotCloudSync::SynchronizeNow() {
    SynchronizeNow([this](ServerRequest& request) { HandleSyncRequestResult(request); });
}

void KoruSnapshotCloudSync::SynchronizeNow(OnComplete onComplete) {
    Log::Info("Sync now");
    if (isSynchronizationInProgress())
        pendingSyncRequests.push_back(std::move(onComplete));
    else
        DoSynchronize(std::move(onComplete));
}

void KoruSnapshotCloudSync::DoSynchronize(OnComplete onComplete) {
    auto* backend = KoruServerRequestsBackend::instance();
    if (!backend) return; // the game is over
    if (isCutOff) {
        GetCloudSyncDataRequest unsent;
        hasLastFailed = true;
        if (onComplete) onComplete(unsent);
        return;
    }
    inProgressRequest = CreateRequest();
    const auto done = [this, lives = std::weak_ptr(life), onComplete](ServerRequest& request) {
        if (lives.expired()) return;
        // An answer for one player says nothing to another who has logged in meanwhile.
        const std::string player = std::exchange(inProgressRequest, nullptr)->player;
        if (!player.empty() && player != CloudPlayer()) return DoSynchronize(onComplete);
        hasLastFailed = !IsSuccess(request);
        if (onComplete) onComplete(request);
        HandlePendingRequests(); // whoever waits may be the end of the program
    };
    backend->ExecuteRequestWithPidAndNonce(inProgressRequest, done);
}

void KoruSnapshotCloudSync::HandlePendingRequests() {
    if (isSynchronizationInProgress() || pendingSyncRequests.empty()) return;
    const OnComplete next = std::move(pendingSyncRequests.front());
    pendingSyncRequests.pop_front();
    DoSynchronize(next);
}

KoruSnapshotCloudSync::Request KoruSnapshotCloudSync::CreateRequest() {
    if (isInConflict()) conflict->CancelConflict();
    const std::string agreedWith = activeSnapshot->player.value_or(""), player = CloudPlayer();
    const bool isKnown = !agreedWith.empty() && !player.empty();
    if (isKnown && agreedWith != player) ForgetAgreement(true); // somebody else has logged in
    const int known = activeSnapshot->serverSnapAcceptedVersion;
    const std::string guid = activeSnapshot->localGuid.value_or("");
    Request request;
    if (haveLocalChanges()) {
        Log::Info("cloud sync update");
        const auto update = std::make_shared<UpdateCloudSyncDataRequest>();
        update->AddData(GetSnapshotForSync(ConflictResolverBase::SyncedFiles()));
        update->SetVersionInfo(known + 1, guid);
        NoteHeld(guid);
        request = update;
    } else {
        Log::Info("cloud sync get");
        request = std::make_shared<GetCloudSyncDataRequest>();
        request->SetVersionInfo(known, guid);
    }
    request->player = player;
    return request;
}

CloudSyncData KoruSnapshotCloudSync::GetSnapshotForSync(const std::vector<std::string>& files) {
    CloudSyncData data;
    data.snapshotId = activeSnapshot->localSnapVersion;
    data.snapshotGUID = activeSnapshot->localGuid.value_or("");
    for (const std::string& name : files) {
        auto& file = data.files.AddNew();
        file.key = name;
        file.guid = "";
        file.data = ToBase64(syncFileIO.Read(name).value_or(Bytes{}));
    }
    return data;
}

void KoruSnapshotCloudSync::HandleSyncRequestResult(ServerRequest& finished) {
    Log::Info("on cloud sync finished");
    if (!IsSuccess(finished)) return HandlePendingRequests();
    const auto& request = static_cast<CloudSyncRequest&>(finished);
    const auto answer = request.response();
    const std::string theirs = answer->snapshotGUID.value_or("");
    Log::Info(Text::Format("{0} {1} {2} server GUID {3}", activeSnapshot->serverSnapAcceptedVersion,
                           request.snapshotId, answer->snapshotId, theirs));

    const std::string ours = activeSnapshot->localGuid.value_or("");
    const bool isUnchangedHere = !request.GetRequestData() && ours == request.snapshotGUID;
    const bool isKnown = theirs.empty() || theirs == request.snapshotGUID || WasHeldHere(theirs);
    const auto doubted = std::exchange(doubtedAnswer, nullptr);
    if (isUnchangedHere && answer->snapshotId > request.snapshotId) {
        Log::Info("shouldTakeNewServerVesion");
        ResolveConflictTakeTheirs(*answer);
    } else if (isKnown) {
        Log::Info("not in conflict");
        UpdateLastKnownServerValues(answer->snapshotId, theirs, ours);
    } else if (!doubted || doubted->snapshotGUID != theirs) {
        // A bad connection can change a letter. The player is asked when the server says the same again.
        doubtedAnswer = answer;
        SynchronizeNow();
    } else {
        Log::Info("is in conflict");
        if (isInConflict()) conflict->CancelConflict();
        conflict = std::make_shared<CloudSyncConflict>(*this, Decode(*answer) ? answer : doubted);
    }
    HandlePendingRequests();
    if (isInConflict() && !isSynchronizationInProgress()) onConflict(conflict);
}

void KoruSnapshotCloudSync::NoteAccepted(ServerRequest& finished) {
    if (!IsSuccess(finished)) return;
    const auto& request = static_cast<CloudSyncRequest&>(finished);
    const auto answer = request.response();
    if (!request.snapshotGUID.empty() && answer->snapshotGUID == request.snapshotGUID)
        UpdateLastKnownServerValues(answer->snapshotId, request.snapshotGUID,
                                    activeSnapshot->localGuid.value_or(""));
}

// ---- What is known of both sides ----

void KoruSnapshotCloudSync::UpdateSnapshot() {
    activeSnapshot->localGuid = NewGuid();
    SaveActiveSnapshot();
}

void KoruSnapshotCloudSync::UpdateLastKnownServerValues(int version, const std::string& serverGuid,
                                                        const std::string& localGuid) {
    activeSnapshot->serverSnapAcceptedVersion = version;
    activeSnapshot->serverAcceptedGuid = serverGuid;
    activeSnapshot->localGuid = localGuid;
    activeSnapshot->player = CloudPlayer();
    activeSnapshot->files = emptyList;
    for (const std::string& file : ConflictResolverBase::SyncedFiles())
        if (IsOnDisk(file)) activeSnapshot->files.Add(file);
    SaveActiveSnapshot();
    NoteHeld(serverGuid);
}

// With the records themselves, when these change in the same frame.
void KoruSnapshotCloudSync::SaveActiveSnapshot() {
    ProtoIO::SaveToFileLater(snapshotSyncFileName, activeSnapshot);
}

// A connection may break when the server has taken a snapshot and before it could say so. Such a one, met
// there later, is no other device's: so this one notes all that it has sent or taken.
void KoruSnapshotCloudSync::NoteHeld(const std::string& guid) {
    if (guid.empty() || WasHeldHere(guid)) return;
    std::string held = activeSnapshot->serverSentGuid.value_or("") + guid + " ";
    if (held.size() > mostHeldNoted) held.erase(0, held.find(' ') + 1);
    activeSnapshot->serverSentGuid = std::move(held);
    SaveActiveSnapshot();
}

bool KoruSnapshotCloudSync::WasHeldHere(const std::string& guid) const {
    return activeSnapshot->serverSentGuid.value_or("").find(guid + " ") != std::string::npos;
}

// ---- The two ways out of a conflict ----

void KoruSnapshotCloudSync::CloudSyncConflict::ResolveConflictUsingServerVersion() {
    if (!std::exchange(isResolved_, true)) sync.ResolveConflictTakeTheirs(*serverData);
}

void KoruSnapshotCloudSync::CloudSyncConflict::ResolveConflictUsingLocalVersion() {
    if (!std::exchange(isResolved_, true)) sync.ResolveConflictTakeMine(*serverData);
}

void KoruSnapshotCloudSync::ResolveConflictTakeTheirs(const Data& serverData) {
    const auto files = Decode(serverData);
    if (!files) return Log::Error("The saves from the cloud do not read. Those on this device stay");
    for (const auto& [name, bytes] : *files)
        KoruFileIO::instance().WriteLater(name, [bytes] { return bytes; });
    const std::string agreed = serverData.snapshotGUID.value_or("");
    UpdateLastKnownServerValues(serverData.snapshotId, agreed, agreed);
    if (auto* resolver = ConflictResolverBase::instance()) resolver->OnConflict();
    KoruNotificationCenter::instance()->Broadcast(MESSAGE_CONFLICT_RESOLVED);
}

void KoruSnapshotCloudSync::ResolveConflictTakeMine(const Data& serverData) {
    const std::string agreed = serverData.snapshotGUID.value_or("");
    UpdateLastKnownServerValues(serverData.snapshotId, agreed, agreed);
    SynchronizeNow();
    UpdateSnapshot(); // what was chosen is new to the server
    KoruNotificationCenter::instance()->Broadcast(MESSAGE_CONFLICT_RESOLVED);
}

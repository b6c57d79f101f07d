#pragma once

#include "engine/core/Application.h"
#include "engine/core/Event.h"
#include "profile/cloud/CloudFileIO.h"
#include "records/KoruFileIOCloudSync.h"
#include "records/models/server/CloudSyncData.h"

#include <memory>

class ServerRequest;

// Each synced file for itself: sent when it was changed here, and marked when another device has changed it.
// What to do then, the resolver decides; without one the server's copy is never taken. So this kind is for
// games that bring such a resolver.
class KoruCloudSyncFileIOSync : public KoruFileIOCloudSync, FramePart {
public:
    KoruCloudSyncFileIOSync();
    ~KoruCloudSyncFileIOSync() override { delayed.Stop(); }

    KoruFileIO& GetDefaultFileIO() override { return syncFileIO; }
    KoruFileIO* GetCloudFileIO() override { return nullptr; }
    bool IsInConflict(const std::string& file) override;

    // For the resolver: both sides of a file, and whose is newer. None, or an empty text, without an entry.
    void MarkResolved(const std::string& file); // kept with the next change
    std::optional<Bytes> GetLocalBytes(const std::string& file) { return syncFileIO.Read(file); }
    std::optional<Bytes> GetServerBytes(const std::string& file) const;
    std::optional<Bytes> GetPreviousServerBytes(const std::string& file) const;
    std::string GetLocalFileGuid(const std::string& file) const;
    std::string GetServerFileGuid(const std::string& file) const;
    std::string GetPreviousServerFileGuid(const std::string& file) const;

    void SyncWithDelay();        // soon, and not too often
    void synchronize() override; // now
    bool HasStagedChanges() const;
    ProtoModels::CloudSyncData GetDataListForChangesSinceLastSync();
    void OnCloudSyncFinished(ServerRequest& request);

    Event<KoruCloudSyncFileIOSync&> onNewCloudData; // after every answer, also a failed one

private:
    using Info = ProtoModels::CloudSyncInfo::CloudSyncFileInfo;
    static constexpr const char* cloudSyncInfoFileName = "cloudSyncInfo.bytes";

    Routine SyncAfter(float delay);
    void SetGuid(const std::string& file, const std::string& guid);
    Info* Find(const std::string& file) const;
    Info& FindOrAdd(const std::string& file, const std::string& guid);
    void SaveInfo();
    void OnPaused(bool paused) override;

    std::shared_ptr<ProtoModels::CloudSyncInfo> cloudSyncInfo;
    CloudFileIO syncFileIO;
    Ticks cloudSyncStartTime; // of the minute in which schedules are counted
    int syncCountForMinute = 0;
    RoutineHandle delayed;
    const std::shared_ptr<bool> life = std::make_shared<bool>(); // answers may come later than our end
};

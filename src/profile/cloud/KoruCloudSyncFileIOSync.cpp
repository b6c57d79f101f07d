#include "profile/cloud/KoruCloudSyncFileIOSync.h"

#include "base/Base64.h"
#include "base/Guid.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruDebug.h"
#include "foundation/requests/CloudSyncRequests.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/cloud/ConflictResolver.h"
#include "profile/cloud/FindCloudFile.h"

#include <algorithm>

namespace {

using CloudFile = ProtoModels::CloudSyncData::CloudSyncFile;

bool IsStaged(const ProtoModels::CloudSyncInfo::CloudSyncFileInfo& file) {
    return !file.serverState || file.localGuid != file.serverState->guid;
}

std::string GuidOf(const std::shared_ptr<CloudFile>& file) { return file ? file->guid.value_or("") : ""; }
std::optional<Bytes> BytesOf(const std::shared_ptr<CloudFile>& file) {
    return file && file->data ? FromBase64(*file->data) : std::nullopt;
}

} // namespace

KoruCloudSyncFileIOSync::KoruCloudSyncFileIOSync()
    : syncFileIO([this](const std::string& file) { SetGuid(file, NewGuid()); }),
      cloudSyncStartTime(GameClock::Current().LocalNow()) {
    cloudSyncInfo = ProtoIO::LoadFromFile<ProtoModels::CloudSyncInfo>(cloudSyncInfoFileName);
    if (!cloudSyncInfo) {
        cloudSyncInfo = std::make_shared<ProtoModels::CloudSyncInfo>();
        SaveInfo();
    }
    Application::Current().AddPart(*this);
    for (const std::string& file : ConflictResolverBase::SyncedFiles())
        if (!Find(file)) SetGuid(file, NewGuid());
    SyncWithDelay();
}

void KoruCloudSyncFileIOSync::OnPaused(bool paused) {
    if (!paused) SyncWithDelay();
}

void KoruCloudSyncFileIOSync::SetGuid(const std::string& file, const std::string& guid) {
    FindOrAdd(file, guid).localGuid = guid;
    SaveInfo();
    SyncWithDelay();
}

void KoruCloudSyncFileIOSync::SyncWithDelay() {
    if (delayed.IsRunning()) return;
    const ConfigBase& config = *ConfigBase::instance();
    const Ticks now = GameClock::Current().LocalNow(), minute = 60 * ticksPerSecond;
    syncCountForMinute++;
    if (cloudSyncStartTime + minute < now) {
        syncCountForMinute = 0;
        cloudSyncStartTime = now;
    }
    const Ticks restOfMinute = std::clamp<Ticks>(cloudSyncStartTime + minute - now, 0, minute);
    const bool isOften = syncCountForMinute >= config.maxSyncFrequency;
    const float delay =
        isOften ? static_cast<float>(restOfMinute) / ticksPerSecond : config.cloudSyncTimeDelay;
    Routines::Current().Start(delayed, SyncAfter(delay), nullptr);
}

Routine KoruCloudSyncFileIOSync::SyncAfter(float delay) {
    KoruDebug::DebugLog("Starting sync");
    co_await Seconds{delay};
    synchronize();
}

void KoruCloudSyncFileIOSync::synchronize() {
    KoruDebug::DebugLog("Sending sync");
    if (auto* resolver = ConflictResolverBase::instance()) resolver->OnBeginSync();
    auto* backend = KoruServerRequestsBackend::instance();
    if (!backend) return; // the game is over
    std::shared_ptr<CloudSyncRequest> request;
    if (HasStagedChanges()) {
        const auto update = std::make_shared<UpdateCloudSyncDataRequest>();
        update->AddData(GetDataListForChangesSinceLastSync());
        request = update;
    } else {
        request = std::make_shared<GetCloudSyncDataRequest>();
    }
    backend->ExecuteRequestWithPidAndNonce(request,
                                           [this, lives = std::weak_ptr(life)](ServerRequest& finished) {
                                               if (!lives.expired()) OnCloudSyncFinished(finished);
                                           });
}

bool KoruCloudSyncFileIOSync::HasStagedChanges() const {
    return std::ranges::any_of(cloudSyncInfo->files, [](const auto& file) { return IsStaged(*file); });
}

ProtoModels::CloudSyncData KoruCloudSyncFileIOSync::GetDataListForChangesSinceLastSync() {
    ProtoModels::CloudSyncData data;
    for (const auto& known : cloudSyncInfo->files) {
        if (!IsStaged(*known)) continue;
        const std::string name = known->filename.value_or("");
        CloudFile& file = data.files.AddNew();
        file.key = name;
        file.guid = known->localGuid;
        file.revision = known->serverState ? known->serverState->revision + 1 : 0;
        file.data = ToBase64(syncFileIO.Read(name).value_or(Bytes{}));
        KoruDebug::DebugLog("changed: " + name + ", letters: " + std::to_string(file.data->size()));
    }
    return data;
}

void KoruCloudSyncFileIOSync::OnCloudSyncFinished(ServerRequest& request) {
    KoruDebug::DebugLog("on cloud sync finished");
    if (const auto answer = request.GetResponse<ProtoModels::CloudSyncData>()) {
        const auto sent = static_cast<CloudSyncRequest&>(request).GetRequestData();
        const std::vector<std::string> synced = ConflictResolverBase::SyncedFiles();
        for (const auto& file : answer->files) {
            const std::string name = file->key.value_or("");
            if (!std::ranges::count(synced, name)) continue; // whatever is known here will be sent one day
            Info& known = FindOrAdd(name, GuidOf(file));
            known.isInConflict = !known.serverState || known.serverState->guid != file->guid;
            known.previousServerState = std::exchange(known.serverState, file);
            const CloudFile* ours = sent ? FindCloudFile(*sent, name) : nullptr;
            if (ours && ours->guid == file->guid) known.isInConflict = false;
        }
        SaveInfo();
        if (auto* resolver = ConflictResolverBase::instance()) resolver->OnConflict(*this);
    }
    onNewCloudData(*this);
}

// ---- What is known of each file ----

KoruCloudSyncFileIOSync::Info* KoruCloudSyncFileIOSync::Find(const std::string& file) const {
    for (const auto& known : cloudSyncInfo->files)
        if (known->filename == file) return known.get();
    return nullptr;
}

KoruCloudSyncFileIOSync::Info& KoruCloudSyncFileIOSync::FindOrAdd(const std::string& file,
                                                                  const std::string& guid) {
    if (Info* known = Find(file)) return *known;
    Info& added = cloudSyncInfo->files.AddNew();
    added.filename = file;
    added.localGuid = guid;
    return added;
}

void KoruCloudSyncFileIOSync::SaveInfo() { ProtoIO::SaveToFileLater(cloudSyncInfoFileName, cloudSyncInfo); }

bool KoruCloudSyncFileIOSync::IsInConflict(const std::string& file) {
    const Info* known = Find(file);
    return known && known->isInConflict;
}

void KoruCloudSyncFileIOSync::MarkResolved(const std::string& file) {
    if (Info* known = Find(file)) known->isInConflict = false;
}

std::optional<Bytes> KoruCloudSyncFileIOSync::GetServerBytes(const std::string& file) const {
    const Info* known = Find(file);
    return known ? BytesOf(known->serverState) : std::nullopt;
}

std::optional<Bytes> KoruCloudSyncFileIOSync::GetPreviousServerBytes(const std::string& file) const {
    const Info* known = Find(file);
    return known ? BytesOf(known->previousServerState) : std::nullopt;
}

std::string KoruCloudSyncFileIOSync::GetLocalFileGuid(const std::string& file) const {
    const Info* known = Find(file);
    return known ? known->localGuid.value_or("") : "";
}

std::string KoruCloudSyncFileIOSync::GetServerFileGuid(const std::string& file) const {
    const Info* known = Find(file);
    return known ? GuidOf(known->serverState) : "";
}

std::string KoruCloudSyncFileIOSync::GetPreviousServerFileGuid(const std::string& file) const {
    const Info* known = Find(file);
    return known ? GuidOf(known->previousServerState) : "";
}

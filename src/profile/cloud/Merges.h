#pragma once

#include "records/RecordList.h"

#include <algorithm>
#include <memory>

class KoruCloudSyncFileIOSync;

// How what the server holds and what this device holds become one. For resolvers of the kind of cloud save
// that treats each file for itself; everywhere the server's comes first.
namespace KoruResolveConflict {

template<class T> const T& ResolveConflictTakeMax(const T& remote, const T& local) {
    return local < remote ? remote : local;
}
template<class T> const T& ResolveConflictTakeMin(const T& remote, const T& local) {
    return remote < local ? remote : local;
}
// Of what can be absent: a record, a text.
template<class T> const T& ResolveConflictTakeRemoteClassIfNotNull(const T& remote, const T& local) {
    return remote ? remote : local;
}
template<class T> const T& ResolveConflictTakeLocalClassIfNotNull(const T& remote, const T& local) {
    return local ? local : remote;
}
template<class T> const RecordList<T>& ResolveConflictTakeRemoteListIfNotEmpty(const RecordList<T>& remote,
                                                                               const RecordList<T>& local) {
    return remote.empty() ? local : remote;
}
template<class T> const RecordList<T>& ResolveConflictTakeLocalListIfNotEmpty(const RecordList<T>& remote,
                                                                              const RecordList<T>& local) {
    return local.empty() ? remote : local;
}

} // namespace KoruResolveConflict

// Tells which elements of two lists stand for the same thing, and what takes the place of both.
template<class T> class IMergeInterface {
public:
    using Element = std::shared_ptr<T>;
    virtual ~IMergeInterface() = default;
    virtual bool MyEquals(const T& item1, const T& item2) const = 0;
    virtual Element MyResolver(const Element& item1, const Element& item2) const = 0;
};

namespace KoruResolveConflict {

// One element for each thing, at the place of the first. The others may change places.
template<class T> RecordList<T> ResolveConflictMerge(const RecordList<T>& remote, const RecordList<T>& local,
                                                     const IMergeInterface<T>& merger) {
    if (remote.empty() || local.empty()) return remote.empty() ? local : remote;
    RecordList<T> merged = remote;
    auto& list = merged.Elements();
    list.insert(list.end(), local.begin(), local.end());
    for (size_t i = 0; i < list.size(); i++)
        for (size_t j = i + 1; j < list.size();) {
            if (!merger.MyEquals(*list[i], *list[j])) {
                j++;
                continue;
            }
            list[i] = merger.MyResolver(list[i], list[j]);
            list[j] = list.back();
            list.pop_back();
        }
    return merged;
}

} // namespace KoruResolveConflict

namespace ProtoModels {
struct AchivementsDAO;
struct CareerDAO;
struct CarrerDAO;
struct LeagueDAO;
struct OwnedItemsDAO;
struct PlayerModel;
struct TournamentDAO;
struct TournamentScoreDAO;
} // namespace ProtoModels

// The record to keep of the one here and the server's copy of that file. Nothing is saved. The merged player
// holds only what both versions of old knew: cues, boxes and rank are not among it.
namespace ProtoModelExtensions {

using Sync = const KoruCloudSyncFileIOSync;

std::shared_ptr<ProtoModels::PlayerModel>
DefaultConflictResolution(std::shared_ptr<ProtoModels::PlayerModel> local, Sync& sync,
                          const std::string& fileKey);
std::shared_ptr<ProtoModels::LeagueDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::LeagueDAO> local, Sync& sync,
                          const std::string& fileKey);
std::shared_ptr<ProtoModels::TournamentDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::TournamentDAO> local, Sync& sync,
                          const std::string& fileKey);
std::shared_ptr<ProtoModels::TournamentScoreDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::TournamentScoreDAO> local, Sync& sync,
                          const std::string& fileKey);
std::shared_ptr<ProtoModels::OwnedItemsDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::OwnedItemsDAO> local, Sync& sync,
                          const std::string& fileKey);
std::shared_ptr<ProtoModels::CarrerDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::CarrerDAO> local, Sync& sync,
                          const std::string& fileKey);
std::shared_ptr<ProtoModels::AchivementsDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::AchivementsDAO> local, Sync& sync,
                          const std::string& fileKey);
std::shared_ptr<ProtoModels::CareerDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::CareerDAO> local, Sync& sync,
                          const std::string& fileKey);

} // namespace ProtoModelExtensions

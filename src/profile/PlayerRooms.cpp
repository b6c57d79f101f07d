/*
 * Keeps the parts of the player's record about rooms, statistics and cities. The methods that
 * return references make what is missing, through model.Complete and FindOrMake, and so aren't
 * const. The const ones leave the record as it is and answer with null, 0 or an empty object.
 * AddStat appends a game and trims the list in the record, while GetLastStats trims a clone.
 */
#include "profile/KoruPlayerSettings.h"

#include "engine/core/GameClock.h"
#include "engine/platform/Device.h"
#include "foundation/core/ConfigBase.h"
#include "records/FindOrMake.h"
#include "records/ProtoIO.h"

#include <algorithm>

namespace {

using RoomData = ProtoModels::MultiplayerRoomsData::MultiplayerRoomData;
using RoomStats = ProtoModels::MultiplayerStats::RoomStats;

// The newest entries alone.
void Shorten(RecordList<ProtoModels::MultiplayerStats::GameStats>& games, int length) {
    auto& list = games.Elements();
    const auto kept = static_cast<size_t>(std::max(length, 0));
    // Of 10 games and a length of 3 the first 7 go. This relies on new games being added at the
    // end, as AddStat does. A negative length counts as 0 and empties the list.
    if (list.size() > kept) list.erase(list.begin(), list.end() - static_cast<ptrdiff_t>(kept));
}

} // namespace

const ProtoModels::MultiplayerRoomsData& KoruPlayerSettings::roomDataBackend() {
    return model.Complete(
        [](PlayerModel & player) -> auto& { return FindOrMake(player.multiplayerRoomsData); });
}

const RoomData& KoruPlayerSettings::GetOrCreateDataBackendForRoom(int roomType) {
    // roomDataBackend() makes the container first, so the lambda can look for the room in it
    // without a null check.
    return model.Complete(roomDataBackend(), [&](auto& all) -> RoomData& {
        RoomData& room = FindOrMake(all.rooms, &RoomData::roomType, roomType, [this] { NoteNewEntry(); });
        FindOrMake(room.roomSponsorship).sponsorships.Elements();
        return room;
    });
}

const RoomStats* KoruPlayerSettings::GetRoomStats(const std::string& roomId) const {
    // Null means either no statistics at all or none for this room; callers that need an entry use
    // GetOrCreateRoomStats.
    if (!model->multiplayerStats) return nullptr;
    const auto& rooms = model->multiplayerStats->roomStats;
    const auto found =
        std::ranges::find_if(rooms, [&](const auto& candidate) { return candidate->roomName == roomId; });
    return found == rooms.end() ? nullptr : found->get();
}

const RoomStats& KoruPlayerSettings::GetOrCreateRoomStats(const std::string& roomId) {
    return model.Complete([&](PlayerModel& player) -> RoomStats& {
        // Works from the inside out: first the statistics object, then the room's entry in it.
        return FindOrMake(FindOrMake(player.multiplayerStats).roomStats, &RoomStats::roomName, roomId,
                          [this] { NoteNewEntry(); });
    });
}

int64_t KoruPlayerSettings::trophies() const {
    int64_t sum = 0;
    if (model->multiplayerStats)
        for (const auto& room : model->multiplayerStats->roomStats)
            sum += room->trophies;
    return sum;
}

void KoruPlayerSettings::AddStat(std::shared_ptr<ProtoModels::MultiplayerStats::GameStats> game) {
    if (!game) return;
    model.Change([&](PlayerModel& player) {
        if (!player.multiplayerStats) {
            auto& stats = FindOrMake(player.multiplayerStats);
            stats.playerId = player.pid;
            stats.startTrackingTimeTicks = GameClock::Current().LocalNow();
        }
        auto& games = player.multiplayerStats->games;
        // The new game goes in before the list is shortened, so it counts towards maxStatsKept and
        // the oldest ones make way.
        games.Add(std::move(game));
        Shorten(games, ConfigBase::instance()->maxStatsKept);
    });
}

std::shared_ptr<ProtoModels::MultiplayerStats> KoruPlayerSettings::GetLastStats(int maxNumber) const {
    // An empty object stands in for missing statistics, so the result can be used without a null
    // check.
    if (!model->multiplayerStats || !model->multiplayerStats->games.IsPresent())
        return std::make_shared<ProtoModels::MultiplayerStats>();
    // Shortening the record's own list would lose games that are to be kept, hence the clone.
    auto last = ProtoIO::Clone(model->multiplayerStats.get());
    Shorten(last->games, maxNumber);
    return last;
}

ProtoModels::PlayerInfoStats KoruPlayerSettings::GetPlayerInfoStats() const {
    ProtoModels::PlayerInfoStats info;
    info.playerId = model->pid;
    info.device = Device::Current().Platform();
    info.appVersion = GameVersion();
    info.stats = GetLastStats(ConfigBase::instance()->maxStatsSent);
    return info;
}

const ProtoModels::CitiesData& KoruPlayerSettings::citiesData() {
    return model.Complete([](PlayerModel & player) -> auto& {
        FindOrMake(player.citiesData).cities.Elements();
        return *player.citiesData;
    });
}

const ProtoModels::CitiesData::CityData& KoruPlayerSettings::GetOrCreateCityData(const std::string& id) {
    using City = ProtoModels::CitiesData::CityData;
    return model.Complete(citiesData(), [&](auto& all) -> City& {
        return FindOrMake(all.cities, &City::id, id, [this] { NoteNewEntry(); });
    });
}

void KoruPlayerSettings::ResetCityData() {
    // Drops the whole object; the next call of citiesData() makes an empty one.
    model.Change([](PlayerModel& player) { player.citiesData = nullptr; });
}

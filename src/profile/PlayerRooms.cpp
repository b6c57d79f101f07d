#include "profile/KoruPlayerSettings.h"

#include "engine/core/GameClock.h"
#include "engine/platform/Device.h"
#include "foundation/core/ConfigBase.h"
#include "records/ProtoIO.h"

#include <algorithm>

namespace {

template<class T> T& Make(std::shared_ptr<T>& record) {
    if (!record) record = std::make_shared<T>();
    return *record;
}

// The record of a list whose key is `id`; a new one when there is none.
template<class T, class Save> T& ById(RecordList<T>& list, const std::string& id, Save save) {
    for (const auto& element : list)
        if (element->id == id) return *element;
    T& made = list.AddNew();
    made.id = id;
    save();
    return made;
}

// The newest entries alone.
void Shorten(RecordList<ProtoModels::MultiplayerStats::GameStats>& games, int length) {
    auto& list = games.Elements();
    const auto kept = static_cast<size_t>(std::max(length, 0));
    if (list.size() > kept) list.erase(list.begin(), list.end() - static_cast<ptrdiff_t>(kept));
}

} // namespace

ProtoModels::MultiplayerRoomsData& KoruPlayerSettings::roomDataBackend() {
    return Make(model->multiplayerRoomsData);
}

ProtoModels::MultiplayerRoomsData::MultiplayerRoomData&
KoruPlayerSettings::GetOrCreateDataBackendForRoom(int roomType) {
    auto& rooms = roomDataBackend().rooms;
    const auto found =
        std::ranges::find_if(rooms, [&](const auto& candidate) { return candidate->roomType == roomType; });
    const bool isNew = found == rooms.end();
    auto& room = isNew ? rooms.AddNew() : **found;
    room.roomType = roomType;
    if (isNew || !room.roomSponsorship || !room.roomSponsorship->sponsorships.IsPresent()) {
        Make(room.roomSponsorship).sponsorships = emptyList;
        Save();
    }
    return room;
}

void KoruPlayerSettings::ResetSponsorships() {
    for (const auto& room : roomDataBackend().rooms) {
        if (!room || !room->roomSponsorship) continue;
        auto& sponsorship = *room->roomSponsorship;
        if (sponsorship.sponsorships.IsPresent()) sponsorship.sponsorships = emptyList;
        sponsorship.timeOfLastUpdate = sponsorship.currentUpdateIteration = 0;
    }
}

std::shared_ptr<ProtoModels::MultiplayerStats::RoomStats>
KoruPlayerSettings::GetRoomStats(const std::string& roomId) {
    const auto& rooms = Make(model->multiplayerStats).roomStats.Elements();
    const auto found =
        std::ranges::find_if(rooms, [&](const auto& candidate) { return candidate->roomName == roomId; });
    return found == rooms.end() ? nullptr : *found;
}

std::shared_ptr<ProtoModels::MultiplayerStats::RoomStats>
KoruPlayerSettings::GetOrCreateRoomStats(const std::string& roomId) {
    if (auto known = GetRoomStats(roomId)) return known;
    auto made = std::make_shared<ProtoModels::MultiplayerStats::RoomStats>();
    made->roomName = roomId;
    model->multiplayerStats->roomStats.Add(made);
    Save();
    return made;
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
    if (!model->multiplayerStats) {
        auto& stats = Make(model->multiplayerStats);
        stats.playerId = model->pid;
        stats.startTrackingTimeTicks = GameClock::Current().LocalNow();
    }
    auto& games = model->multiplayerStats->games;
    games.Add(std::move(game));
    Shorten(games, ConfigBase::instance()->maxStatsKept);
    Save();
}

std::shared_ptr<ProtoModels::MultiplayerStats> KoruPlayerSettings::GetLastStats(int maxNumber) const {
    if (!model->multiplayerStats || !model->multiplayerStats->games.IsPresent())
        return std::make_shared<ProtoModels::MultiplayerStats>();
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

ProtoModels::CitiesData& KoruPlayerSettings::citiesData() {
    Make(model->citiesData).cities.Elements();
    return *model->citiesData;
}

ProtoModels::CitiesData::CityData& KoruPlayerSettings::GetOrCreateCityData(const std::string& id) {
    return ById(citiesData().cities, id, [this] { Save(); });
}

void KoruPlayerSettings::ResetCityData() {
    model->citiesData = nullptr;
    Save();
}

ProtoModels::CityBossesData& KoruPlayerSettings::bossesData() {
    Make(model->cityBossesData).bosses.Elements();
    return *model->cityBossesData;
}

ProtoModels::CityBossesData::CityBossData& KoruPlayerSettings::GetOrCreateBossData(const std::string& id) {
    return ById(bossesData().bosses, id, [this] { Save(); });
}

#include "multiplayer/MultiplayerRooms.h"

#include "foundation/localisation/L10NString.h"
#include "foundation/records/SnookerProtoConverter.h"
#include "foundation/switches/KoruTest.h"
#include "profile/KoruPlayerSettings.h"
#include "records/models/MultiplayerRooms.h"

#include <algorithm>

DESCRIBED(MultiplayerRooms)

namespace {

L10NString NameOfRoom(MultiplayerRoomType type) {
    const RoomInfo* room = MultiplayerRooms::instance()->FindRoomByType(type);
    return room ? room->L10NRoomName() : Loc::Empty();
}
[[maybe_unused]] const bool namesRooms = (LockFacts::Provided().roomName = NameOfRoom, true);

} // namespace

MultiplayerRooms* MultiplayerRooms::instance() {
    if (!loaded->IsLoaded()) Log::Info("Loading singleton from " + GetPath());
    return loaded->Get({GetPath(), "MultiplayerRooms"});
}

std::string MultiplayerRooms::GetPath() {
    const std::string path = KoruTest::roomsPath();
    return path.empty() ? "MultiplayerRooms" : path;
}

void MultiplayerRooms::OnLoaded() {
    Init();
    KoruPlayerSettings::instance()->kFactorRanges = kFactorRanges;
}

void MultiplayerRooms::Init() {
    for (RoomInfo& room : rooms)
        room.rooms = this;
}

std::unique_ptr<MultiplayerRooms>
MultiplayerRooms::FromRecord(const ProtoModels::Snooker::MultiplayerRooms& record) {
    auto catalogue = SnookerProtoConverter::ToGame<MultiplayerRooms>(&record);
    // What a room of the record lacks altogether keeps the start values of its class, not zeros.
    for (size_t i = 0; i < catalogue->rooms.size(); i++) {
        const auto& sent = record.rooms[i];
        if (!sent->lockCondition) catalogue->rooms[i].lockCondition = {};
        if (!sent->formats) catalogue->rooms[i].formats = {};
        if (!sent->spreadDef) catalogue->rooms[i].spreadDef = {};
    }
    catalogue->Init();
    return catalogue;
}

ProtoModels::Snooker::MultiplayerRooms MultiplayerRooms::ToRecord() {
    return *SnookerProtoConverter::ToRecord<ProtoModels::Snooker::MultiplayerRooms>(this);
}

RoomInfo* MultiplayerRooms::FindRoomByType(MultiplayerRoomType room) {
    const auto found = std::ranges::find(rooms, room, &RoomInfo::room);
    return found == rooms.end() ? nullptr : &*found;
}

const ConnectionDescription& MultiplayerRooms::GetConnecitonDescription(const std::string& name) const {
    const auto found = std::ranges::find(connectionDescriptions, name, &ConnectionDescription::name);
    return found == connectionDescriptions.end() ? RankedConnectionDescription::GetByNameOrDefault(name)
                                                 : *found;
}

bool MultiplayerRooms::IsUsernameInvalid(const std::string& username) const {
    return std::ranges::any_of(usernameRules,
                               [&](const UsernameRule& rule) { return rule.IsNotAcceptable(username); });
}

bool MultiplayerRooms::isFirstMultiplayerRoomAvailable() const {
    const auto first = std::ranges::find_if(
        rooms, [](const RoomInfo& room) { return room.room != MultiplayerRoomType::Training; });
    return first != rooms.end() && !first->isLocked();
}

const RoomInfo* MultiplayerRooms::MinRoomInfoForLootSeason(int season) const {
    const auto found = std::ranges::find_if(
        rooms, [=](const RoomInfo& room) { return room.giveLootBox && room.lootBoxSeason >= season; });
    return found == rooms.end() ? nullptr : &*found;
}

RoomInfo* MultiplayerRooms::UnlockedRoomThatHasNotBeenSeen() {
    const auto found = std::ranges::find_if(rooms, [](const RoomInfo& room) {
        return room.room != MultiplayerRoomType::Training && !room.lockCondition.isAlwaysOpen() &&
               !room.isLocked() && !room.isSeenUnlocked();
    });
    return found == rooms.end() ? nullptr : &*found;
}

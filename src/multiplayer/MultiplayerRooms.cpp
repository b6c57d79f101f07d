#include "multiplayer/MultiplayerRooms.h"

#include "boxes/LootBoxesDB.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/records/SnookerProtoConverter.h"
#include "foundation/requests/ServerAppSettings.h"
#include "foundation/switches/KoruTest.h"
#include "profile/KoruPlayerSettings.h"
#include "records/models/rooms/MultiplayerRooms.h"

#include <algorithm>
#include <map>

DESCRIBED(MultiplayerRooms)

namespace {

L10NString NameOfRoom(MultiplayerRoomType type) {
    const RoomInfo* room = MultiplayerRooms::instance()->FindRoomByType(type);
    return room ? room->L10NRoomName() : Loc::Empty();
}
[[maybe_unused]] const bool namesRooms = (LockFacts::Provided().roomName = NameOfRoom, true);

// None when it does not read, holds what this version does not know, or no room at all.
std::unique_ptr<MultiplayerRooms> ReadRooms(const std::string& text) {
    const auto record = ProtoIO::LoadFromBase64String<ProtoModels::Snooker::MultiplayerRooms>(text);
    if (!record || record->rooms.empty()) return nullptr;
    try {
        return MultiplayerRooms::FromRecord(*record);
    } catch (const SnookerProtoConverter::CantConvertException&) {
        Log::Warning("The server's rooms are not for this version");
        return nullptr;
    }
}

const PerGame<std::map<std::string, std::unique_ptr<MultiplayerRooms>>>
    received; // by the text that they came as

} // namespace

MultiplayerRooms* MultiplayerRooms::instance() {
    if (!loaded->IsLoaded()) Log::Info("Loading singleton from " + GetPath());
    return loaded->Get({GetPath(), "MultiplayerRooms"});
}

MultiplayerRooms& MultiplayerRooms::Active() {
    const auto variant = ServerAppSettings::instance()->GetVariant(KoruTest::roomsPositionName(),
                                                                   ServerAppSettings::RoomsFileType);
    if (!variant || !variant->value || !variant->value->value) return *instance();
    const auto [entry, isNew] = received->try_emplace(*variant->value->value);
    if (isNew) entry->second = ReadRooms(entry->first);
    return entry->second ? *entry->second : *instance();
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

const RoomInfo* MultiplayerRooms::MinRoomInfoForLootSeason(int season) const {
    const auto found = std::ranges::find_if(rooms, [=](const RoomInfo& room) {
        const auto* replaced = LootBoxesDB::instance()->GetRoomOverrideLoot(room.room);
        return (room.giveLootBox && room.lootBoxSeason >= season) ||
               (replaced && replaced->giveLootBox && replaced->lootBoxSeason >= season);
    });
    return found == rooms.end() ? nullptr : &*found;
}

RoomInfo* MultiplayerRooms::UnlockedRoomThatHasNotBeenSeen() {
    const auto found = std::ranges::find_if(rooms, [](const RoomInfo& room) {
        return room.room != MultiplayerRoomType::Training && !room.lockCondition.isAlwaysOpen() &&
               !room.isLocked() && !room.isSeenUnlocked();
    });
    return found == rooms.end() ? nullptr : &*found;
}

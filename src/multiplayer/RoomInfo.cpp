#include "multiplayer/RoomInfo.h"

#include "base/Log.h"
#include "engine/platform/Device.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

std::string RoomInfo::id() const { return roomSprite + "_" + EnumText(room); }

std::string RoomInfo::roomNameString() const { return EnumText(room) + roomNameExtension; }

L10NString RoomInfo::L10NRoomName() const { return L10N(roomName); }

bool RoomInfo::isHidden() const {
    const std::string platform = Device::Current().Platform();
    return (hideOnAndroid && platform == "Android") || (hideOnIOS && platform == "iOS");
}

int RoomInfo::GetFee(int myCash, int opponentCash) const {
    return allIn ? std::max(std::min({myCash, opponentCash, maxStake}), minStake) : fee;
}

int RoomInfo::GetFee(const PoolGameParams::MultiplayerParams& match) const {
    if (isOffline || !match.myIntro || !match.opponentIntro) return fee;
    return GetFee(match.myIntro->opponentCoins, match.opponentIntro->opponentCoins);
}

int RoomInfo::GetPrize(int myCash, int opponentCash) const {
    return allIn ? 2 * GetFee(myCash, opponentCash) : prize;
}

int RoomInfo::GetPrize(const PoolGameParams::MultiplayerParams& match) const {
    return allIn && !isOffline ? 2 * GetFee(match) : prize;
}

const ProtoModels::MultiplayerRoomsData::MultiplayerRoomData& RoomInfo::roomDataBackend() const {
    return KoruPlayerSettings::instance()->GetOrCreateDataBackendForRoom(static_cast<int>(room));
}

bool RoomInfo::isSeenUnlocked() const { return roomDataBackend().seenUnlocked; }

void RoomInfo::SetSeenUnlocked(bool seen) const {
    KoruPlayerSettings::instance()->model.Note(roomDataBackend(),
                                               [=](auto& room) { room.seenUnlocked = seen; });
}

int64_t RoomInfo::trophiesWon() const {
    return KoruPlayerSettings::instance()->GetOrCreateRoomStats(id()).trophies;
}

void RoomInfo::SetTrophiesWon(int64_t trophies) const {
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    settings.model.Change(settings.GetOrCreateRoomStats(id()), [=](auto& room) { room.trophies = trophies; });
}

bool RoomInfo::shouldGiveLootBoxNow() const {
    if (KoruTest::isLootBoxesForbidden()) return false;
    return giveLootBox && (maxTimesToGiveLootBox <= 0 || roomDataBackend().wonGames <= maxTimesToGiveLootBox);
}

int RoomInfo::realArenaIndex() const {
    if (!KoruTest::useArenaIndexes() || arenaIndexes.empty()) return arenaIndex;
    const int last = static_cast<int>(arenaIndexes.size()) - 1;
    return arenaIndexes[static_cast<size_t>(std::clamp(KoruTest::arenaIndex(), 0, last))];
}

const ConnectionDescription& RoomInfo::connectionDescription() const {
    return rooms ? rooms->GetConnecitonDescription(rankedConnectionName)
                 : RankedConnectionDescription::GetByNameOrDefault(rankedConnectionName);
}

bool RoomInfo::isLocked() const { return !isSeenUnlocked() && lockCondition.isLocked(); }

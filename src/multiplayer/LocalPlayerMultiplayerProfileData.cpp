#include "multiplayer/LocalPlayerMultiplayerProfileData.h"

#include "foundation/core/ConfigBase.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "multiplayer/ReadableId.h"
#include "multiplayer/RoomInfo.h"
#include "profile/GameAchievementBase.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/ProfileData.h"
#include "profile/WalletManager.h"
#include "social/FriendProfilesManager.h"

namespace {

KoruPlayerSettings& Player() { return *KoruPlayerSettings::instance(); }

} // namespace

void LocalPlayerMultiplayerProfileData::LockTrophies() { trophies = Player().trophies(); }

std::string LocalPlayerMultiplayerProfileData::readeableIdString() const {
    const std::string& pid = KoruServerRequestsBackend::instance()->cachedPlayerId();
    return pid.empty() ? "" : ReadableId::ForPlayer(pid);
}

int LocalPlayerMultiplayerProfileData::totalPlaysRoom() const {
    return room ? room->roomDataBackend().timesPlayed : 0;
}
int LocalPlayerMultiplayerProfileData::totalWinsRoom() const {
    return room ? room->roomDataBackend().wonGames : 0;
}
int64_t LocalPlayerMultiplayerProfileData::totalPrizeRoom() const {
    return room ? room->roomDataBackend().totalCashWon : 0;
}

int LocalPlayerMultiplayerProfileData::numWins() const { return Player().Model().multiplayerWins; }
int LocalPlayerMultiplayerProfileData::numPlayedGames() const { return Player().MultiplayerGamesPlayed(); }

int64_t LocalPlayerMultiplayerProfileData::totalCoinsOwned() const {
    return Player().walletManager->CurrencyCount(CurrencyType::coins);
}

int64_t LocalPlayerMultiplayerProfileData::totalCoinsWon() const { return Player().Model().totalCashWon; }

std::string LocalPlayerMultiplayerProfileData::playerName() const {
    const ConfigBase* config = ConfigBase::instance();
    return config && config->usingProfileData ? Player().profileData().nameLocal()
                                              : FriendProfilesManager::instance()->PlayerName();
}

std::string LocalPlayerMultiplayerProfileData::avatarImageUrl() const {
    return Player().profileData().imageUrlSmall();
}

int LocalPlayerMultiplayerProfileData::playerFlag() const { return Player().Model().flag; }

int LocalPlayerMultiplayerProfileData::experience() const {
    return static_cast<int>(Player().Model().rankExperienceLong);
}

int64_t LocalPlayerMultiplayerProfileData::multiplayerCupsCollected() const {
    return trophies.value_or(Player().trophies());
}

double LocalPlayerMultiplayerProfileData::rankLevel() const { return Player().Model().rankLevelDouble; }

int LocalPlayerMultiplayerProfileData::NumTimesAchieved(const GameAchievementBase& achievement) const {
    return achievement.numberOfTimesCompleted();
}

int LocalPlayerMultiplayerProfileData::AchievementProgress(const GameAchievementBase& achievement) const {
    return achievement.numStepsCompleted();
}

std::shared_ptr<const ProtoModels::MultiplayerStats> LocalPlayerMultiplayerProfileData::stats() const {
    constexpr int shown = 35;
    return Player().GetLastStats(shown);
}

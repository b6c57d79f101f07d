#include "multiplayer/MIntroMultiplayerProfileData.h"

#include "engine/text/Casing.h"
#include "foundation/core/ConfigBase.h"
#include "multiplayer/ForeignText.h"
#include "multiplayer/KoruNetwork.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MultiplayerRooms.h"
#include "multiplayer/ReadableId.h"
#include "profile/GameAchievementsConfig.h"
#include "profile/KoruPlayerSettings.h"
#include "records/ProtoIO.h"
#include "records/models/rooms/MultiplayerStats.h"

#include <algorithm>
#include <cmath>

std::string MIntroMultiplayerProfileData::readeableIdString() const {
    return ReadableId::ForPlayer(intro->opponentPid);
}

int MIntroMultiplayerProfileData::totalPlaysRoom() const {
    return intro->roomIntro ? intro->roomIntro->gamesPlayed : 0;
}
int MIntroMultiplayerProfileData::totalWinsRoom() const {
    return intro->roomIntro ? intro->roomIntro->gamesWon : 0;
}
int64_t MIntroMultiplayerProfileData::totalPrizeRoom() const {
    return intro->roomIntro ? intro->roomIntro->totalCashWonInRoom : 0;
}

int MIntroMultiplayerProfileData::numWins() const { return intro->multiplayerWins; }
int MIntroMultiplayerProfileData::numPlayedGames() const {
    return intro->multiplayerWins + intro->multiplayerLoses;
}

int64_t MIntroMultiplayerProfileData::totalCoinsOwned() const {
    return std::max(int64_t{0}, int64_t{coins.value_or(intro->opponentCoins)} - fee);
}
int64_t MIntroMultiplayerProfileData::totalCoinsWon() const {
    return intro->roomIntro ? intro->roomIntro->totalCashWon : 0;
}

std::string MIntroMultiplayerProfileData::playerName() const {
    constexpr size_t longest = 32;
    const MultiplayerRooms* rooms = roomInfo ? MultiplayerRooms::instance() : nullptr;
    if (rooms && rooms->IsUsernameInvalid(intro->myName)) return guestName();
    const bool isNobody = Text::Lower(Text::Trimmed(intro->myName)) == "you";
    const bool isVerified = intro->roomIntro && intro->roomIntro->isNameVerified;
    if (isNobody && !isVerified && ConfigBase::instance()->useGuestForNonLoggedInUsers) return guestName();
    return ForeignText(intro->myName, longest);
}

std::string MIntroMultiplayerProfileData::guestName() const {
    if (intro->opponentPid.empty()) return "Guest";
    const bool isRegistered = intro->roomIntro && intro->roomIntro->isRegisteredUser;
    return (isRegistered ? "Player-" : "Guest-") + ForeignText(ReadableId::Encode(intro->opponentPid), 24);
}

std::string MIntroMultiplayerProfileData::avatarImageUrl() const {
    return KoruPlayerSettings::instance()->useProfilePictureInMultiplayer()
               ? ForeignPictureUrl(intro->opponentImageUrl)
               : "";
}
int MIntroMultiplayerProfileData::playerFlag() const { return intro->myFlag; }
int MIntroMultiplayerProfileData::experience() const { return intro->experience; }

int64_t MIntroMultiplayerProfileData::multiplayerCupsCollected() const {
    return cups.value_or(intro->roomIntro ? intro->roomIntro->trophies : 0);
}

void MIntroMultiplayerProfileData::BeginRematch(int coinsNow, int cupsBrought) {
    coins = coinsNow;
    cups = std::max<int64_t>(0, multiplayerCupsCollected() + cupsBrought);
}

// Old games do not send it; it follows from the matches.
double MIntroMultiplayerProfileData::rankLevel() const {
    const double said = intro->rankLevel();
    if (!KoruPlayerSettings::ShouldGiveExperience(0, said, numPlayedGames())) return said;
    return GameAchievementsConfig::instance()->GetNewRankLevel(
        0, KoruPlayerSettings::GetExperienceToGive(std::max(0, intro->multiplayerWins),
                                                   std::max(0, intro->multiplayerLoses)));
}

std::shared_ptr<const ProtoModels::MultiplayerStats> MIntroMultiplayerProfileData::stats() const {
    constexpr size_t mostGames = 200;
    constexpr Ticks year3000 = 946'000'000'000'000'000;
    const Property* told = pastGames ? nullptr : KoruNetwork::instance()->opponentProperty("stats");
    const auto* text = told ? std::get_if<std::string>(told) : nullptr;
    const auto info = text ? ProtoIO::LoadFromBase64String<ProtoModels::PlayerInfoStats>(*text) : nullptr;
    if (!info || !info->stats || info->stats->games.size() > mostGames) return pastGames;
    for (const auto& game : info->stats->games) {
        game->timeWhenPlayedTicks = std::clamp<Ticks>(game->timeWhenPlayedTicks, 0, year3000);
        game->opponentLevel =
            std::isfinite(game->opponentLevel) ? std::clamp(game->opponentLevel, 0.0, 1000.0) : 0;
    }
    return pastGames = info->stats;
}

int MIntroMultiplayerProfileData::NumTimesAchieved(const GameAchievementBase& achievement) const {
    const auto found =
        std::ranges::find(intro->achievements, achievement.name, &MIntro::AchievementData::name);
    return found == intro->achievements.end() ? 0 : found->numTimesCompleted;
}

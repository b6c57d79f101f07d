#include "display/result/GameDonePlayer.h"

#include "cues/PoolCueProperties.h"
#include "foundation/core/KoruFormat.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "multiplayer/RoomInfo.h"
#include "people/AvatarDisplay.h"
#include "people/CupsDisplay.h"
#include "people/MultiplayerRankDisplay.h"
#include "play/PoolGameParams.h"
#include "ui/tools/SettingsUI.h"
#include "ui/tools/UITools.h"

#include <algorithm>

void GameDonePlayer::Show(const GameDoneParams& params, int seat) const {
    UITools::ChangeText(name, seat == 0 ? params.name1 : params.name2);
    const auto& played = seat == 0 ? params.cue1Properties : params.cue2Properties;
    UITools::SetActive(cue, played != nullptr);
    if (played)
        Loc::ChangeText(cue, Loc::Format("{0}, level {1}", L10N(played->cueName()), played->level + 1));
    const std::string& elo = seat == 0 ? params.elo1 : params.elo2;
    UITools::ChangeText(level, SettingsUI::instance()->GetL10NString("Rating").ToString() + ": " + elo);
    UITools::SetActive(level, !elo.empty() && elo != "-"); // friends at one table have none
    if (avatar && seat == 0) avatar->Show(LocalPlayerMultiplayerProfileData());
    if (avatar && seat == 1) avatar->ShowUrlOrSprite(params.avatar2Image, params.opponentAvatar);
    ShowBadges(params, seat);
    const auto& profile = seat == 0 ? params.player1Profile : params.player2Profile;
    const bool isWealthKnown = profile && profile->totalCoinsOwned() >= 0; // a guest's is not
    UITools::SetActive(coins, isWealthKnown && params.roomInfo && params.giveMoney());
    UITools::ChangeText(coins, KoruFormat::FormatPriceLong(CoinsAtStart(params, seat)) + "(Coin)");

    const bool isLoser = params.winnerIndex >= 0 && params.winnerIndex != seat;
    UITools::SetScale(place, isLoser ? 0.76f : 1);
    UITools::SetAlpha(place, isLoser ? 0.75f : 1);
}

// The player of this device has got his already.
int64_t GameDonePlayer::CoinsAtStart(const GameDoneParams& params, int seat) {
    const auto& profile = seat == 0 ? params.player1Profile : params.player2Profile;
    if (!profile) return 0;
    const int paid = seat != 0 ? 0 : params.bonusWinnings + (params.winnerIndex == 0 ? params.winnings : 0);
    return std::max<int64_t>(0, profile->totalCoinsOwned() - paid);
}

void GameDonePlayer::ShowBadges(const GameDoneParams& params, int seat) const {
    const auto& profile = seat == 0 ? params.player1Profile : params.player2Profile;
    const bool hasCups = profile && params.hasTrophies();
    UITools::SetActive(rankDisplay, profile != nullptr);
    UITools::SetActive(cupsDisplay, hasCups);
    if (profile && rankDisplay) rankDisplay->Init(profile->rankLevel());
    if (!hasCups || !cupsDisplay) return;

    const bool hasWon = (params.winnerIndex == 0) == (seat == 0);
    const int64_t before =
        seat == 0 ? params.gameParams->playerTrophiesAtStart : profile->multiplayerCupsCollected();
    const int64_t stake = hasWon ? params.roomInfo->wt : params.roomInfo->lt;
    const int64_t cups =
        seat == 0 ? params.gameParams->trophiesDiff(hasWon) : std::max(stake, -before); // as far as known
    cupsDisplay->Init(before);
    cupsDisplay->ShowAddLabel(cups);
    cupsDisplay->AnimateFromTo(cups, before, before + cups, 1);
}

/*
 * Shows the two players of a duel and then brings out the winner. Init must come first: it fills
 * both cards, remembers who won and activates the dialog, and DoAnimate then plays from that
 * state.
 */
#include "screens/career/PronounceWinnerDialog.h"

#include "foundation/core/KoruFormat.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "people/AvatarDisplay.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UITools.h"

DESCRIBED(PronounceWinnerDialog)

void PronounceWinnerDialog::Init(const PoolMatch& match, bool isWon) {
    const PoolGameParams& params = *match.starter->gameParams;
    isPlayerWinner = isWon;
    player.avatar->Show(LocalPlayerMultiplayerProfileData());
    opponent.avatar->Show(params.player2AvatarSprite);
    UITools::ChangeText(player.name, KoruFormat::FirstName(params.player1Name));
    UITools::ChangeText(opponent.name, KoruFormat::FirstName(params.player2Name));
    // The cards are copied here, but their references still lead to the same widgets. The reset
    // undoes what DoAnimate leaves on a loser, scale 0.85 and alpha 0.7.
    for (const Card& card : {player, opponent}) {
        UITools::SetActive(card.winnerContainer, false);
        UITools::ResetAlphaScale(card.place);
    }
    Owner().SetActive(true);
}

Routine PronounceWinnerDialog::DoAnimate() {
    const Ref<PronounceWinnerDialog> self = this; // may go with its screen
    co_await UIAnimTools::DoWaitScaledTime(delay);
    if (!self) co_return;
    const Card &winner = isPlayerWinner ? player : opponent, &loser = isPlayerWinner ? opponent : player;
    UITools::SetActive(winner.winnerContainer, true);
    // The loser's two changes are started without waiting, so they run beside the winner's growth,
    // which alone decides when this routine ends.
    Start(UIAnimTools::DoScaleFromTo(loser.place, {1, 1, 1}, {0.85f, 0.85f, 1}, duration));
    Start(UIAnimTools::DoFadeFromTo(loser.place, 1, 0.7f, duration));
    co_await UIAnimTools::DoScaleFromTo(winner.winnerContainer, {0.6f, 0.6f, 1}, {1, 1, 1}, duration);
}

/*
 * Runs the end of a match as a queue of sequences and then waits for the player. ShowAnim fills in
 * the texts and portraits, queues the sequences that fit the result and starts the first. Each
 * one's end calls PlayNextAnim, which starts the next or, with none left, lets OnContinue through.
 * OnContinue hides the screen and calls the callback that came with the parameters.
 */
#include "screens/match/MultiplayerGameDone.h"

#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(MultiplayerGameDone)

void MultiplayerGameDone::ListOperations(OperationList& list) {
    list.Add("OnContinue", &MultiplayerGameDone::OnContinue);
}

void MultiplayerGameDone::OnCreated() {
    // Connected once here and not in ShowAnim, or a second match would move the queue on twice for
    // each end.
    for (const auto& sequence : {pronounceWinner, addCoins, gameComplete})
        if (sequence) sequence->onFinished.Add(this, &MultiplayerGameDone::OnSequenceFinished);
}

void MultiplayerGameDone::ShowAnim(const GameDoneParams& params) {
    p = params;
    animFinished = false;
    ShowPlayers();
    UITools::SetActive(touchToContinue, false);
    // The screen must be active before the queue is built, as sequences that aren't active are
    // left out.
    Owner().SetActive(true);

    cutscenesToPlay.clear();
    currentPlayingCutscene = 0;
    const auto queue = [this](const Ref<Sequence>& sequence) {
        if (sequence && sequence->IsActive()) cutscenesToPlay.push_back(sequence); // a hidden one never ends
    };
    // A draw with a prize plays gameComplete, then addCoins; a win without one plays
    // pronounceWinner alone.
    queue(p.winnerIndex < 0 ? gameComplete : pronounceWinner);
    if (p.winnings > 0) queue(addCoins);
    PlayNextAnim();
}

void MultiplayerGameDone::ShowPlayers() {
    UITools::ChangeText(name1, KoruFormat::ScoreNameFormat(p.name1));
    UITools::ChangeText(name2, KoruFormat::ScoreNameFormat(p.name2));
    if (!p.opponentAvatar.empty()) UITools::ChangeSprite(avatar2, p.opponentAvatar);
    UITools::ChangeText(scoreLabel, std::to_string(p.score1) + " - " + std::to_string(p.score2));
    UITools::SetActive(scoreLabel, p.score1 > 0 || p.score2 > 0); // not all games count
    UITools::ChangeText(winLabel, KoruFormat::FormatWinnings(p.winnings, 1000000, 1000));
    UITools::SetActive(pots, p.winnings > 0);
    UITools::SetActive(drawLabel, p.winnerIndex < 0);

    const auto& winner = p.winnerIndex == 0 ? player1 : player2;
    if (toWinnerLabel && winner) toWinnerLabel->match = &winner->Owner();
    if (toWinnerMoney && winner) toWinnerMoney->toTrans = &winner->Owner();
    for (const auto& player : {player1, player2}) {
        // On a draw `winner` falls to player2, but the check of winnerIndex keeps both portraits
        // at full size.
        const bool isLoser = p.winnerIndex >= 0 && player != winner;
        UITools::SetScale(player, isLoser ? 0.76f : 1);
        UITools::SetAlpha(player, isLoser ? 0.75f : 1);
    }
}

void MultiplayerGameDone::PlayNextAnim() {
    // The index moves on before Play runs, so a sequence that ends at once leads to the next one
    // and not to itself.
    if (currentPlayingCutscene < cutscenesToPlay.size())
        return cutscenesToPlay[currentPlayingCutscene++]->Play();
    animFinished = true;
    UITools::SetActive(touchToContinue, true);
}

void MultiplayerGameDone::OnContinue() {
    // Lets one tap through after the last sequence; earlier taps and a second one find false.
    if (!std::exchange(animFinished, false)) return;
    Owner().SetActive(false);
    // Taken out of `p` first, so the callback may call ShowAnim again, which overwrites `p`.
    if (const auto done = std::exchange(p.onDone, nullptr)) done();
}

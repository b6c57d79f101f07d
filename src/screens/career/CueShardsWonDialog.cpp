/*
 * Plays the cards just won into the bar of a cue, then tells how many are still missing or that
 * the cue is unlocked. The cue's total must already include the new cards, because the start of
 * the count is found by subtracting them. The click handler and the routine talk through shared
 * members: one ends the running count, the others tell whether a press may close the dialog.
 */
#include "screens/career/CueShardsWonDialog.h"

#include "cues/PoolCueDefinition.h"
#include "engine/core/Application.h"
#include "engine/core/Operations.h"
#include "screens/cues/CueCards.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(CueShardsWonDialog)

void CueShardsWonDialog::ListOperations(OperationList& list) {
    list.Add("Button_OnPlayerClick", &CueShardsWonDialog::Button_OnPlayerClick);
}

// The first touch fills the bar, unless it is full.
void CueShardsWonDialog::Button_OnPlayerClick() {
    // While the bar runs a press is not remembered and only skips ahead. Once the bar is full it
    // counts and lets the routine finish.
    isButtonPressed |= canButtonBePressed;
    passed = duration;
}

void CueShardsWonDialog::ShowCards(float held, int needed) {
    // The bar moves smoothly while the label shows whole cards: 3.7 of 10 fills 0.37 and reads
    // 3/10.
    UITools::SetFill(card->cardsFill, held / static_cast<float>(needed));
    UITools::ChangeText(card->cardsLabel,
                        std::to_string(static_cast<int>(std::floor(held))) + "/" + std::to_string(needed));
}

Routine CueShardsWonDialog::DoShowWithAnimation(const PoolCueDefinition& cue, int cardsGotten,
                                                bool needsToClick) {
    canButtonBePressed = isButtonPressed = false;
    Owner().SetActive(true);
    const int left = cue.cardsLeftToOwn(), needed = cue.minCards();
    Loc::ChangeText(explanationLabel, L10N(""));
    card->refreshesItself = false;
    card->Init(cue, {});
    UITools::SetActive(card->lockMark, true); // as it was before
    UITools::SetActive(card->newMark, false);
    UITools::ChangeText(card->levelLabel, "");
    const int total = cue.totalCollectedCount();
    // Both ends are held between 0 and the cards needed: a total of 12 with 5 new ones and 10
    // needed runs from 7 to 10.
    const auto from = static_cast<float>(std::min(std::max(0, total - cardsGotten), needed)),
               to = static_cast<float>(std::min(total, needed));
    // Counts in real time. A press sets the time to its end, so the loop stops at its next check.
    for (passed = 0; passed < duration; passed += Application::Current().clock.RealDelta()) {
        ShowCards(std::lerp(from, to, static_cast<float>(passed / duration)), needed);
        co_await NextFrame{};
    }
    // The loop ends before the count reaches its goal, and a press may cut it short, so the final
    // number is set here.
    ShowCards(to, needed);
    Loc::ChangeText(explanationLabel, left < 1
                                          ? L10N("unlocked!").ToTitle()
                                          : Loc::Format(Loc::StrPlural("{0:card_amount} card more to unlock!",
                                                                       left, "{0} cards more to unlock!"),
                                                        left)
                                                .ToTitle());
    UITools::SetActive(card->lockMark, left > 0);
    UITools::SetActive(card->newMark, left < 1);
    UISounds::Play(left > 0 ? "good" : "win", 0.7f);
    // Allowed only now, so that the press that skipped the count does not close the dialog too.
    canButtonBePressed = true;
    while (needsToClick && !isButtonPressed)
        co_await NextFrame{};
    // Without a click to wait for, the result stays for a fixed time, which a press does not
    // shorten.
    if (!needsToClick) co_await UIAnimTools::DoWaitRealTime(delayDuration);
    Owner().SetActive(false);
}

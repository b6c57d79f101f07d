/*
 * Fills and animates two cards of a stage's result: the leaderboard and the goals reached. Each
 * card works in two steps. Show sets the state from before the win, or hides the card when it has
 * nothing to tell, and Begin later plays the change if the card is active. For the goals, the
 * count and the purse counters are prepared in Show and then brought up goal by goal in DoShow.
 */
#include "screens/career/ResultCards.h"

#include "career/CareerLeaderboard.h"
#include "engine/text/Format.h"
#include "engine/widgets/SpriteEmitter.h"
#include "play/stages/WinScreenParams.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/CueShardsWonDialog.h"
#include "screens/career/StageLeaderboard.h"
#include "screens/goods/Purse.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(LeadCard)
DESCRIBED(GoalsCard)

// ---- The list ----

namespace {

using LeadEntry = StageLeadPlayerEntryAdapter;

// Who stood where the player stands now.
const LeadEntry* OvertakenIn(const WinScreenParams& result) {
    // Positions count from 0. If the player rises from 4 to 2, the entry at 2 in the old list is
    // the one he passed, and his present entry is looked up in the new list. There is none without
    // a highscore or an old list, when the place lies beyond the old list's end, or when the
    // player already stood there.
    if (!result.isHighscore || !result.leadBefore) return nullptr;
    const auto& before = result.leadBefore->playerEntries;
    const auto place = static_cast<size_t>(result.currentLead->activePlayerEntry().leadPosition());
    if (place >= before.size() || before[place].isActivePlayer) return nullptr;
    return result.currentLead->GetEntryFor(before[place]);
}

} // namespace

void LeadCard::Show(const WinScreenParams& result) {
    Owner().SetActive(result.currentLead != nullptr);
    if (!result.currentLead) return;
    const LeadEntry& player = result.currentLead->activePlayerEntry();
    const LeadEntry* overtaken = OvertakenIn(result);
    isOvertake = overtaken != nullptr;
    if (overtaken)
        lead->ShowOvertake(player, *overtaken, result.leadBefore->activePlayerEntry().leadPosition());
    else
        lead->Show(*result.currentLead);
    Loc::ChangeText(title, !result.isHighscore          ? L10N("Leaders")
                           : player.leadPosition() == 0 ? L10N("You lead now")
                                                        : L10N("new highscore!").ToSentence());
}

void LeadCard::Begin() {
    // Show leaves isOvertake untouched when there is no list, so the card's being active has to be
    // tested too.
    if (isOvertake && IsActive()) Start(lead->DoOvertake());
}

// ---- The goals ----

static int WonIn(const StageChallengeSetup& goal, CurrencyType currency) {
    // Any other currency gives 0, which keeps its counter hidden in GoalsCard::Show.
    return currency == CurrencyType::coins         ? goal.coinsWon
           : currency == CurrencyType::korudollars ? goal.cashWon
                                                   : 0;
}

void GoalsCard::Show(const WinScreenParams& result) {
    reached = result.pasedChallenges;
    cueCards = result.cueCardsWon;
    if (cardsWon) cardsWon->Owner().SetActive(false);
    Owner().SetActive(!reached.empty());
    // Must be set before ShowCount, which prints it as the total.
    allGoals = static_cast<int>(result.stageInterface->stageChallenges().size());
    // Starts from the count before this match. With 7 of 10 completed and 2 of them reached now,
    // it shows 5/10, and DoShow takes it to 6/10 and 7/10.
    ShowCount(
        std::max(0, result.stageInterface->completedChallengesCount() - static_cast<int>(reached.size())));
    goals->Init(reached, reached, nullptr);
    // The new goals begin as not complete, so that DoShow can tick them one after another.
    for (const StageChallengeSetup& goal : reached)
        if (AchievementListItem* row = goals->GetListItem(goal)) row->SetComplete(false);
    for (const Ref<BrisaCoinController>& counter : purse) {
        // The counter is told the whole sum at once, and SendPrize hands it over in parts: goals
        // of 50 and 100 coins give Expect(150), then Receive(50) and Receive(100).
        int won = 0;
        for (const StageChallengeSetup& goal : reached)
            won += WonIn(goal, counter->currency);
        UITools::SetActive(counter, won > 0);
        if (won > 0) counter->Expect(won);
    }
}

void GoalsCard::ShowCount(int done) {
    goalsDone = done;
    UITools::ChangeText(count, Text::Format("{0}/{1}", done, allGoals));
}

void GoalsCard::Begin() {
    if (IsActive()) Start(DoShow());
}

Routine GoalsCard::DoShow() {
    co_await UIAnimTools::DoWaitRealTime(delay);
    for (const StageChallengeSetup& goal : reached) {
        AchievementListItem* row = goals->GetListItem(goal);
        if (!row) continue;
        row->SetComplete(true);
        ShowCount(goalsDone + 1);
        if (row->completeParts)
            Start(UIAnimTools::DoScaleFromTo(row->completeParts->Get<Widget>(), {2, 2, 1}, {1, 1, 1}, 0.3f));
        SendPrize(goal, *row);
        co_await UIAnimTools::DoWaitRealTime(delayBetween);
    }
    if (!cardsWon || cueCards.empty()) co_return;
    co_await UIAnimTools::DoWaitRealTime(3 * delayBetween); // the last prize is on its way
    // Each showing is awaited, so the cards of a second cue wait until those of the first are
    // done.
    for (const WinScreenParams::CueCards& won : cueCards)
        co_await cardsWon->DoShowWithAnimation(*won.cue, won.count, true);
}

void GoalsCard::SendPrize(const StageChallengeSetup& goal, const AchievementListItem& row) {
    if (!row.prizeInFlight || !row.prize || !row.prize->IsActive()) return;
    // The prize flies to home unless a counter takes it. If a goal pays in two currencies, both
    // counters receive their part, but the flight goes to the later one in the purse.
    const SceneObject* target = home.Get();
    for (const Ref<BrisaCoinController>& counter : purse)
        if (const int won = WonIn(goal, counter->currency); won > 0) {
            counter->Receive(won);
            target = &counter->Owner();
            UISounds::Play("coins");
        }
    row.prizeInFlight->sprite = row.prize->SpriteName();
    if (target) row.prizeInFlight->Play(target->transform.Position());
}

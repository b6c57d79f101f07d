/*
 * Shows how the goals of a match come along, as rows that appear, fill their bars and leave. The
 * menu keeps for each goal the state that was last displayed, and UpdateStageChallenges compares
 * it with the present one to choose the rows. ShowAll uses the same rows as a list that stays, and
 * isList tells the two uses apart. Init must hand over the goals before either has something to
 * show.
 */
#include "display/goals/InGameAchievementsMenu.h"

#include "play/stages/StageChallenge.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <limits>
#include <utility>

DESCRIBED(InGameAchievementItem)
DESCRIBED(InGameAchievementsMenu)

InGameAchievementItem::StageChallengeState
InGameAchievementItem::StageChallengeState::Of(const StageChallenge& goal) {
    // A completed goal has a full bar, whatever percentComplete says.
    return {goal.IsCompleted() ? 1 : goal.percentComplete(), goal.setup.L10NDescription(), goal.IsCompleted(),
            goal.numberOfCompleted(), goal.numberNeeded()};
}

void InGameAchievementItem::Init(const StageChallengeState& state) {
    Loc::ChangeText(descriptionLabel, state.description);
    UITools::ChangeText(completedLabel, state.isComplete ? L10N("clear to win").ToSentence().ToString()
                                                         : Text::Format("{0}/{1}", state.numberOfCompleted,
                                                                        state.numberNeeded));
    UITools::ChangeStyle(Ref<Widget>(completedLabel.Get()), state.isComplete ? "Text.Gain" : "Text.Second");
    UITools::ChangeSprite(mark, state.isComplete ? "check-on" : "check-off");
    UITools::SetFill(fillSprite, state.fill);
}

// Takes both states by value: the menu overwrites lastDisplayedState right after the start, while
// this routine still waits.
Routine InGameAchievementItem::ShowStateChange(StageChallengeState from, StageChallengeState to, float delay,
                                               float showDuration) {
    UITools::SetAlpha(mainContainer, 0);
    Init(from);
    co_await RealSeconds{delay};
    if (inAnimation) co_await inAnimation->PlayAndWaitTillOver();
    if (from.fill != to.fill)
        co_await UIAnimTools::DoFillFromTo(fillSprite, from.fill, to.fill, fillDuration);
    Init(to);
    if (to.isComplete && !from.isComplete && completedAnimation)
        co_await completedAnimation->PlayAndWaitTillOver();
    co_await RealSeconds{showDuration};
    if (hideAnimation) co_await hideAnimation->PlayAndWaitTillOver();
    Owner().SetActive(false);
}

void InGameAchievementsMenu::Init(const std::vector<std::shared_ptr<StageChallenge>>& goals) {
    // Drops the goals of an earlier match, which would otherwise stay in front of the new ones.
    Hide();
    for (const auto& goal : goals)
        stageChallengesData.push_back({goal, State::Of(*goal)});
    Owner().SetActive(!goals.empty());
}

void InGameAchievementsMenu::UpdateStageChallenges() {
    isList = false;
    achievementAnimationListPool.ClearPool(true);
    for (StageChallengeData& goal : stageChallengesData) {
        const State now = State::Of(*goal.stageChallenge);
        State& before = goal.lastDisplayedState;
        // Starts the bar from empty again and lets the goal be recalled anew once it is reached.
        if (before.isComplete && !now.isComplete) { // another attempt
            before = now;
            before.fill = 0;
            goal.wasRecalled = false;
        }
        // Say a goal is reached in turn 1 and shown. In turn 2 wasRecalled is still false, so it
        // shows once more; from turn 3 on it is skipped.
        if (before.isComplete && std::exchange(goal.wasRecalled, true)) continue;
        // Small steps add up, since the displayed state changes only when a row is shown. At 0.2,
        // a goal going from 0 to 0.15 stays away, and at 0.3 it comes up with the bar running from
        // 0.
        if (now.isComplete || now.fill - before.fill >= minDisplayDifference)
            Show(goal, animationShowDuration);
    }
}

int InGameAchievementsMenu::CountNotCompleted() const {
    return static_cast<int>(std::ranges::count_if(
        stageChallengesData, [](const auto& goal) { return !goal.stageChallenge->IsCompleted(); }));
}

void InGameAchievementsMenu::ShowAll() {
    achievementAnimationListPool.ClearPool(true);
    // An endless showDuration keeps the routine from reaching its hide animation, so the rows stay
    // until the pool is cleared.
    for (StageChallengeData& goal : stageChallengesData)
        Show(goal, std::numeric_limits<float>::infinity());
    isList = true;
}

void InGameAchievementsMenu::HideAchievements() {
    // Leaves rows of news alone; they run out by themselves.
    if (std::exchange(isList, false)) achievementAnimationListPool.ClearPool(true);
}

void InGameAchievementsMenu::Show(StageChallengeData& goal, float showDuration) {
    const State now = State::Of(*goal.stageChallenge);
    // Must be read before NextElement takes a row, so that the first has place 0. With a height of
    // 40 the third row stands at -80 and, at 0.1 seconds a row, starts after 0.2.
    const auto place = static_cast<float>(achievementAnimationListPool.usedCount());
    if (auto* row = achievementAnimationListPool.NextElement<InGameAchievementItem>()) {
        row->GetTransform().SetLocalPosition({0, -place * achievementAnimationListPool.templateHeight(), 0});
        row->Start(
            row->ShowStateChange(goal.lastDisplayedState, now, place * animationDelayForLine, showDuration));
    }
    goal.lastDisplayedState = now;
}

void InGameAchievementsMenu::Hide() {
    isList = false;
    stageChallengesData.clear();
    achievementAnimationListPool.ClearPool(true);
    Owner().SetActive(false);
}

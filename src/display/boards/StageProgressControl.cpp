/*
 * Shows how somebody gets on with a stage: score, time, moves or cue balls left, goals, and the
 * one to beat. Init has to come first, because Show and ShowGoals do nothing without a challenge;
 * it also clears the break and the next target. After that the callers push each new state in, and
 * the marks and goal rows are drawn from pools on each call. OnFrame decides by itself whether the
 * goals can be seen.
 */
#include "display/boards/StageProgressControl.h"

#include "display/boards/PlayerBreakDisplay.h"
#include "engine/core/Scene.h"
#include "foundation/core/KoruFormat.h"
#include "play/GameRecord.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/stages/PoolChallenges.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIStack.h"

#include <algorithm>
#include <cmath>
#include <ranges>

DESCRIBED(StageGoalDisplay)
DESCRIBED(StageProgressControl)

void StageGoalDisplay::Show(const std::string& description, bool isReached) {
    UITools::ChangeText(text, description);
    UITools::ChangeSprite(mark, isReached ? "check-on" : "check-off");
}

void StageProgressControl::Init(std::shared_ptr<Challenge> toPlay, const std::string& name,
                                MatchDisplay::StageStars kindOfStars, const StarScoreDescriptor* ownScores) {
    // Kept before the bar is prepared, which reads it; with a bar linked it must not be null.
    challenge = std::move(toPlay);
    UITools::ChangeText(nameLabel, name);
    if (way) way->Init(*challenge, kindOfStars, ownScores);
    ShowBreak(nullptr);
    ShowNextTarget("");
    Owner().SetActive(true);
}

void StageProgressControl::Show(const MatchDisplay::StageProgress& progress) {
    if (!challenge) return;
    const bool isSnooker = GameRecord::Of(challenge->rulesName).isSnooker();
    // A running clock goes before the time played, and there may be neither.
    const auto seconds = progress.secondsLeft ? progress.secondsLeft : progress.secondsPlayed;
    const char* standing = seconds     ? "{0} of {1}" // there is room for no more
                           : isSnooker ? "{0} of {1} points"
                                       : "{0} of {1} balls";
    // A challenge of type StraighBall has no highest score to name, so its text is the count
    // alone.
    const bool hasEnd = challenge->challengeType != ChallengeType::StraighBall;
    std::string text =
        hasEnd
            ? Loc::Format(L10N(standing), progress.score, challenge->maxScore().score).ToString()
            : Loc::Format(Loc::StrPlural("{0} ball", progress.score, "{0} balls"), progress.score).ToString();
    // Rounded up, so a clock with 0.3 seconds left still shows one second, and zero comes just at
    // the end.
    if (seconds) text += " · " + KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(std::ceil(*seconds)));
    UITools::ChangeText(progressLabel, text);
    ShowWhomToBeat(progress.toBeat ? &*progress.toBeat : nullptr, !progress.secondsLeft);
    if (way) way->Show(progress);

    // A limit on moves replaces the count of cue balls. The number goes to the same label, and one
    // of the two captions is emptied.
    const int left = progress.movesLeft.value_or(progress.cueBallsLeft);
    UITools::ChangeText(cueBallsLabel, left);
    const bool countsMoves = progress.movesLeft.has_value();
    UITools::ChangeText(movesCaption,
                        countsMoves ? Loc::StrPlural("move left", left, "moves left").ToString() : "");
    UITools::ChangeText(cueBallsCaption,
                        countsMoves ? ""
                                    : Loc::StrPlural("cue ball left", left, "cue balls left").ToString());
    // Zero marks when moves are counted, which also hides those shown before.
    ShowCueBalls(left, countsMoves ? 0 : challenge->numCueBalls);
}

// His time is told where the player's own is, and not what a clock has left.
void StageProgressControl::ShowWhomToBeat(const IStage::PlayerState* other, bool hasTime) {
    std::string text;
    if (other) {
        const bool isSnooker = GameRecord::Of(challenge->rulesName).isSnooker();
        const L10NString score = isSnooker ? Loc::StrPlural("{0} point", other->score, "{0} points")
                                           : Loc::StrPlural("{0} ball", other->score, "{0} balls");
        text = other->name + ": " + Loc::Format(score, other->score).ToString();
        // A time of zero counts as none and is left out.
        if (hasTime && other->time > 0)
            text += " · " + KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(other->time));
    }
    UITools::ChangeText(toBeatLabel, text);
}

void StageProgressControl::ShowCueBalls(int left, int all) {
    cueBalls.ClearAndInit(false);
    // A single mark needs no gap, and the division by all - 1 would fail for it.
    if (auto* row = cueBalls.parent ? cueBalls.parent->Get<UIStack>() : nullptr;
        row && all > 1) // many overlap
        row->gap = std::min(
            2.0f, (static_cast<float>(row->Width()) - static_cast<float>(all) * cueBalls.templateWidth()) /
                      static_cast<float>(all - 1));
    // Used balls stay as faint marks: of three with one left, the first is full and two are at a
    // quarter.
    for (int i = 0; i < all; i++)
        if (auto* mark = cueBalls.NextElement<UISprite>()) mark->SetAlpha(i < left ? 1 : 0.25f);
    cueBalls.HideUnused();
}

void StageProgressControl::ShowGoals(const std::vector<std::shared_ptr<StageChallenge>>& open) {
    if (!challenge) return;
    goals.ClearAndInit(false);
    for (const StageChallengeSetup& goal : challenge->challenges) {
        // Goals and their followers are matched by name. A goal without a follower in the list
        // counts by its own state alone.
        const auto follower =
            std::ranges::find(open, goal.name, [](const auto& candidate) { return candidate->setup.name; });
        const bool isReached = goal.isCompleted() || (follower != open.end() && (*follower)->IsCompleted());
        if (auto* row = goals.NextElement<StageGoalDisplay>())
            row->Show(goal.L10NInShort().ToString(), isReached);
    }
    goals.HideUnused();
    auto* row = goals.parent ? goals.parent->Get<UIStack>() : nullptr;
    if (!row) return;
    // Emptied first, since the rows come from a pool and would be listed again with each call. The
    // order is reversed to put the last goal in front.
    row->expendable.clear(); // on tablets the last ones make room for the next target
    for (const Ref<SceneObject>& goal : goals.UsedObjects() | std::views::reverse)
        row->expendable.emplace_back(goal->Get<Widget>());
}

void StageProgressControl::ShowNextTarget(const std::string& text) {
    UITools::ChangeText(nextTarget, text);
    UITools::SetActive(nextTargetParts, !text.empty());
}

void StageProgressControl::SetSeenFromAbove(bool isFromAbove) {
    isSeenFromAbove = isFromAbove;
    // Applies the new view at once instead of with the next frame.
    OnFrame(0);
}

// They would lie over the far pockets, from above and while balls roll there.
void StageProgressControl::OnFrame(float) {
    // Looked up until there is a match. As long as none is found, or it has no first player, the
    // view from above alone hides the goals.
    if (!match) match = GetScene().Find<PoolMatch>();
    const PoolPlayerBase* person = match ? match->GetPlayer(0) : nullptr;
    UITools::SetActive(goals.parent, !isSeenFromAbove && (!person || person->isPlaying));
}

void StageProgressControl::ShowBreak(const PlayerBreak* visit) {
    if (!breakDisplay) return;
    // No visit means no break to show, so a null pointer hides the display.
    visit ? breakDisplay->Show(*visit) : breakDisplay->SetActive(false);
}

void StageProgressControl::Hide() { Owner().SetActive(false); }

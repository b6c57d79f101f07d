/*
 * Shows how a challenge is going: a bar with stars, the score, the moves or cue balls left, and
 * the goals. Init takes the challenge and must come first, since Show and ShowGoals do nothing
 * without one. Show sets just the target of the bar, and OnFrame moves the visible fill towards
 * it. Stars and bar share PartOfScore, so the fill meets a star exactly at its score.
 */
#include "screens/match/boards/StageProgressControl.h"

#include "base/MathEx.h"
#include "foundation/core/KoruFormat.h"
#include "play/PoolChallenges.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(StageGoalDisplay)
DESCRIBED(StageProgressControl)

void StageGoalDisplay::Show(const std::string& description, bool isReached) {
    UITools::ChangeText(text, description);
    UITools::ChangeSprite(mark, isReached ? "check-on" : "check-off");
}

float StageProgressControl::PartOfScore(int points) const {
    // Without a highest score the part is 0, which avoids a division by zero.
    return highestScore > 0 ? Clamp01(static_cast<float>(points) / static_cast<float>(highestScore)) : 0;
}

void StageProgressControl::Init(std::shared_ptr<Challenge> toPlay, const std::string& name,
                                MatchDisplay::StageStars kindOfStars) {
    challenge = std::move(toPlay);
    starKind = kindOfStars;
    // PlaceStars divides by this, so it has to be known before that call.
    highestScore = challenge->maxScore().score;
    // Both go to zero, or the bar would slide down from the last challenge.
    shown = target = 0;
    UITools::SetFill(bar, 0);
    UITools::ChangeText(nameLabel, name);
    PlaceStars();
    Owner().SetActive(true);
}

// A star stands where its leader's score lies; one that would stand before the first is not shown.
void StageProgressControl::PlaceStars() {
    const auto& leaders = challenge->leadOpponents;
    // The first star needs the higher of the minimum and the first leader's points. With a minimum
    // of 30 and leaders at 20, 25 and 50, it stands at 30, the second is hidden and the third
    // stands at 50.
    const int first = std::max(challenge->useMinScore ? challenge->minScore : 0,
                               leaders.empty() ? 0 : leaders.front().points());
    for (size_t i = 0; i < stars.size(); i++) {
        const int points = i < leaders.size() ? std::max(leaders[i].points(), i == 0 ? first : 0) : 0;
        const bool isShown =
            starKind != MatchDisplay::StageStars::None && i < leaders.size() && points >= first;
        UITools::SetActive(stars[i], isShown);
        // The position counts from the middle of the bar: 30 of 100 points on a width of 400 gives
        // 400 * (0.3 - 0.5) = -80.
        if (isShown && bar) UITools::SetPositionX(stars[i], bar->Width() * (PartOfScore(points) - 0.5f));
    }
}

void StageProgressControl::Show(const MatchDisplay::StageProgress& progress) {
    if (!challenge) return;
    const bool isSnooker = challenge->rulesName == RulesName::SnookerRules;
    const char* standing = progress.secondsLeft ? "{0} of {1}" // there is room for no more
                           : isSnooker          ? "{0} of {1} points"
                                                : "{0} of {1} balls";
    std::string text = Loc::Format(L10N(standing), progress.score, highestScore).ToString();
    if (progress.secondsLeft)
        text += " · " + KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(*progress.secondsLeft));
    UITools::ChangeText(progressLabel, text);
    target = PartOfScore(progress.score);
    const char* star = starKind == MatchDisplay::StageStars::Elite ? "star-elite" : "star-on";
    for (size_t i = 0; i < stars.size(); i++)
        UITools::ChangeSprite(stars[i], static_cast<int>(i) < progress.stars ? star : "star-off");

    // A limit on moves takes precedence over the cue balls. One number label serves both, so the
    // caption that does not apply is emptied and the row of cue balls gets no marks.
    const int left = progress.movesLeft.value_or(progress.cueBallsLeft);
    UITools::ChangeText(cueBallsLabel, left);
    const bool countsMoves = progress.movesLeft.has_value();
    UITools::ChangeText(movesCaption,
                        countsMoves ? Loc::StrPlural("move left", left, "moves left").ToString() : "");
    UITools::ChangeText(cueBallsCaption,
                        countsMoves ? ""
                                    : Loc::StrPlural("cue ball left", left, "cue balls left").ToString());
    ShowCueBalls(left, countsMoves ? 0 : challenge->numCueBalls);
}

void StageProgressControl::ShowCueBalls(int left, int all) {
    cueBalls.ClearAndInit(false);
    // Used cue balls stay visible but faint: with 2 left of 5, two marks are full and three have a
    // quarter of the alpha.
    for (int i = 0; i < all; i++)
        if (auto* mark = cueBalls.NextElement<UISprite>()) mark->SetAlpha(i < left ? 1 : 0.25f);
    // Has to follow the loop, since marks from a longer row before would otherwise remain.
    cueBalls.HideUnused();
}

void StageProgressControl::ShowGoals(const std::vector<std::shared_ptr<StageChallenge>>& open) {
    if (!challenge) return;
    goals.ClearAndInit(false);
    for (const StageChallengeSetup& goal : challenge->challenges) {
        const auto follower =
            std::ranges::find(open, goal.name, [](const auto& candidate) { return candidate->setup.name; });
        // A goal counts as reached if it was completed already, or if its follower in the open
        // list, found by name, says so now. One without a follower rests on its own record.
        const bool isReached = goal.isCompleted() || (follower != open.end() && (*follower)->IsCompleted());
        if (auto* row = goals.NextElement<StageGoalDisplay>())
            row->Show(goal.L10NInShort().ToString(), isReached);
    }
    goals.HideUnused();
}

void StageProgressControl::SetSeenFromAbove(bool isFromAbove) {
    UITools::SetActive(goals.parent, !isFromAbove); // they would lie over the far middle pocket
}

void StageProgressControl::Hide() { Owner().SetActive(false); }

void StageProgressControl::OnFrame(float seconds) {
    // Covers a share of the gap on each frame, about 0.13 at 60 frames a second. The clamp keeps a
    // long frame from shooting past the target.
    shown = Lerp(shown, target, Clamp01(8 * seconds));
    UITools::SetFill(bar, shown);
}

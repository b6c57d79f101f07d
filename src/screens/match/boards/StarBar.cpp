/*
 * Shows progress as a bar with stars along it. Init works out the score of each star and places
 * it, Show sets the target and lights the stars reached, and OnFrame lets the fill glide there.
 * Init has to come before Show, which relies on the highest score and the kind of star.
 */
#include "screens/match/boards/StarBar.h"

#include "base/MathEx.h"
#include "play/stages/PoolChallenges.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(StarBar)

namespace {

// A star that would stand before the first is worth nothing, and has none.
std::vector<int> ScoresOfStars(const Challenge& challenge, const StarScoreDescriptor* ownScores) {
    std::vector<int> scores;
    // Scores given for the stars replace the leaders' and are taken as they are, without the test
    // against the first.
    if (ownScores && !ownScores->scores.empty()) {
        for (const ChallengeScore& score : ownScores->scores)
            scores.push_back(score.points);
        return scores;
    }
    const auto& leaders = challenge.leadOpponents;
    const int first = std::max(challenge.useMinScore ? challenge.minScore : 0,
                               leaders.empty() ? 0 : leaders.front().points());
    for (size_t i = 0; i < leaders.size(); i++) {
        const int points = i == 0 ? first : leaders[i].points();
        // The -1 keeps the place in the list, so later stars stay with their leaders: a first of
        // 30 and leaders at 20, 25 and 50 give 30, -1, 50.
        scores.push_back(points >= first ? points : -1);
    }
    return scores;
}

} // namespace

float StarBar::PartOfScore(int points) const {
    return highestScore > 0 ? Clamp01(static_cast<float>(points) / static_cast<float>(highestScore)) : 0;
}

void StarBar::Init(const Challenge& challenge, MatchDisplay::StageStars kind,
                   const StarScoreDescriptor* ownScores) {
    starKind = kind;
    highestScore = challenge.maxScore().score;
    shown = target = 0;
    UITools::SetFill(fill, 0);
    const std::vector<int> scores = ScoresOfStars(challenge, ownScores);
    for (size_t i = 0; i < stars.size(); i++) {
        const bool isShown = kind != MatchDisplay::StageStars::None && i < scores.size() && scores[i] >= 0;
        UITools::SetActive(stars[i], isShown);
        // Measured from the middle of the bar: three quarters of a width of 200 lie at 50.
        if (isShown && fill) UITools::SetPositionX(stars[i], fill->Width() * (PartOfScore(scores[i]) - 0.5f));
    }
}

void StarBar::Show(const MatchDisplay::StageProgress& progress) {
    // A part that is given outright wins over the one worked out from the score.
    target = progress.part.value_or(PartOfScore(progress.score));
    const char* reached = starKind == MatchDisplay::StageStars::Elite ? "star-elite" : "star-on";
    for (size_t i = 0; i < stars.size(); i++)
        UITools::ChangeSprite(stars[i], static_cast<int>(i) < progress.stars ? reached : "star-off");
}

void StarBar::OnFrame(float seconds) {
    // The clamp limits the step to the whole gap, so a slow frame lands on the target.
    shown = Lerp(shown, target, Clamp01(8 * seconds));
    UITools::SetFill(fill, shown);
}

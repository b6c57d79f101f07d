/*
 * Places the stars along a bar and lets its fill glide to the score. Init turns the challenge into
 * places between 0 and 1 and empties the bar. Show then sets a target and lights the stars
 * reached, and OnFrame moves the fill towards that target.
 */
#include "display/boards/StarBar.h"

#include "base/MathEx.h"
#include "play/stages/PoolChallenges.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(StarBar)

namespace {

// Where all balls have to go, or all reds, there is one star, and it waits for the last of them. A star that
// would stand before the first is worth nothing, and has none.
std::vector<float> PlacesOfStars(const Challenge& challenge, const StarScoreDescriptor* ownScores) {
    const Challenge::ScoreDescription most = challenge.maxScore();
    std::vector<float> places;
    const auto add = [&](int score) {
        // At least 1 is divided by, so a highest score of 0 does no harm.
        places.push_back(static_cast<float>(score) / static_cast<float>(std::max(1, most.score)));
    };
    if (ownScores && !ownScores->scores.empty()) {
        for (const ChallengeScore& score : ownScores->scores)
            add(score.points);
        return places;
    }
    if (challenge.challengeType == ChallengeType::PotAllBalls) return {1};
    // Counted in shots: reds and colours alternate, so the last of 3 reds is shot 5, and with 12
    // shots in all the star stands at 5/12.
    if (challenge.challengeType == ChallengeType::PotAllReds)
        return {most.colorCount > 0
                    ? static_cast<float>(2 * most.redsCount - 1) / static_cast<float>(most.shotsPlayed)
                    : 1};
    const auto& leaders = challenge.leadOpponents;
    const int first = challenge.useMinScore ? challenge.minScore
                      : leaders.empty()     ? 0
                                            : leaders.front().points();
    for (size_t i = 0; i < leaders.size(); i++) {
        const int points = i == 0 ? first : leaders[i].points();
        // A negative place hides the star but keeps its index, so the later ones don't move up.
        // With a first star at 20, a leader with 15 points gets none.
        add(points >= first ? points : -1);
    }
    return places;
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
    const std::vector<float> places = PlacesOfStars(challenge, ownScores);
    for (size_t i = 0; i < stars.size(); i++) {
        const bool isShown = kind != MatchDisplay::StageStars::None && i < places.size() && places[i] >= 0;
        UITools::SetActive(stars[i], isShown);
        // Measured from the middle of the bar: a place of 0.75 on a width of 200 gives 50.
        if (isShown && fill) UITools::SetPositionX(stars[i], fill->Width() * (Clamp01(places[i]) - 0.5f));
    }
}

void StarBar::Show(const MatchDisplay::StageProgress& progress) {
    // A part that is given goes before the one worked out from the score.
    target = progress.part.value_or(PartOfScore(progress.score));
    const char* reached = starKind == MatchDisplay::StageStars::Elite ? "star-elite" : "star-on";
    for (size_t i = 0; i < stars.size(); i++)
        UITools::ChangeSprite(stars[i], static_cast<int>(i) < progress.stars ? reached : "star-off");
}

void StarBar::OnFrame(float seconds) {
    // Covers a share of the remaining way, about 0.13 at 60 frames a second. The clamp keeps a
    // frame longer than an eighth of a second from overshooting.
    shown = Lerp(shown, target, Clamp01(8 * seconds));
    UITools::SetFill(fill, shown);
}

// What a player reads of his goals during a match.

#include "display/goals/InGameAchievementsMenu.h"
#include "play/stages/StageChallenge.h"
#include "screens/match/TestPieces.h"

namespace {

// Plays turns against a goal whose count the test sets by hand, and notes for each whether the
// menu brought up a row.
class GoalsInMatch : public TestPieces<> {};

class FourPots : public StageChallenge {
public:
    FourPots() : StageChallenge({}) {}
    int pots = 0;

private:
    int Count() const override { return pots; }
    int Needed() const override { return 4; }
};

TEST_F(GoalsInMatch, AReachedGoalComesUpTwiceInEachAttempt) {
    auto& menu = Make<InGameAchievementsMenu>("screens/match/goals/Goals");
    const auto goal = std::make_shared<FourPots>();
    menu.Init({goal});
    const auto playTurn = [&](int pots) {
        goal->pots = pots;
        menu.UpdateStageChallenges();
        const bool isShown = menu.achievementAnimationListPool.usedCount() > 0;
        game.Frames(300);
        return isShown ? '+' : '-';
    };
    std::string shown;
    // The step from 0 to 1 shows once. Reaching 4 shows on two turns, then no more; falling back
    // to 0 begins a new attempt, so 4 shows twice again.
    for (const int pots : {0, 1, 1, 4, 4, 4, 0, 4, 4, 4})
        shown += playTurn(pots);
    EXPECT_EQ(shown, "-+-++--++-");
}

} // namespace

/*
 * Takes a straight pool rack down to its last balls and checks when and how the rule racks again.
 * The rule is asked twice in a row on one table: with two balls left, when nothing may happen, and
 * once at most one is left. Its answer comes back through OnReRack of the listening game, which
 * keeps the parameters in told. A new table is built for each case, so positions and told don't
 * carry over.
 */
#include "play/turns/ReRackParams.h"
#include "rules/HandedShots.h"
#include "rules/framework/StraighPoolReRackingRule.h"

#include <gtest/gtest.h>

namespace {

class Listening : public PoolGameType {
public:
    ReRackParams told;
    void OnReRack(const ReRackParametersBase& parameters) override {
        // A cast to a reference throws std::bad_cast when the type doesn't fit, so other
        // parameters fail the test instead of leaving told as it was.
        told = dynamic_cast<const ReRackParams&>(parameters);
    }
};

TEST(StraightPool, RacksAgainAroundWhatIsLeft) {
    struct Case {
        const char* name;
        Vector3 cueBall;
        std::optional<Vector3> last; // none: it went down, too
        bool isInHand;
    };
    const float foot = 0.62f; // within the triangle
    for (const Case& c : {Case{"both out of the way", {-0.3f, 0, 0.2f}, Vector3{0.1f, 0, -0.3f}, false},
                          Case{"all potted", {-0.3f, 0, 0.2f}, {}, false},
                          Case{"last ball in the rack", {-0.3f, 0, 0.2f}, Vector3{foot, 0, 0}, false},
                          Case{"cue ball in the rack", {foot, 0, 0}, Vector3{0.1f, 0, -0.3f}, true},
                          Case{"cue ball in the rack, all potted", {foot, 0, 0}, {}, true},
                          Case{"cue ball in the rack, last ball behind the line",
                               {foot, 0, 0},
                               Vector3{-0.9f, 0, 0.3f},
                               false}}) {
        SCOPED_TRACE(c.name);
        TestTable table;
        TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
        Listening& game = table.GetScene().Make("Game").Add<Listening>();
        SeatTwoAtFifteenBalls(match, game, table);
        HitInfo& hit = *game.currentHit;
        hit.Init(game);
        hit.playerThatHit = match.GetPlayer(0);
        StraighPoolReRackingRule rule;

        // Stops at 13, so 14 and 15 are still there for the first question.
        for (int number = 1; number < 14; number++)
            HandedShots(match).Ball(std::to_string(number)).MoveOutOfGame(match, false);
        rule.ApplyRule(hit, false);
        EXPECT_FALSE(game.told.applyParams); // two are left

        PoolBall &fourteen = HandedShots(match).Ball("14"), &last = HandedShots(match).Ball("15");
        fourteen.MoveOutOfGame(match, false);
        match.cueBall->body().currentTransform.position = c.cueBall;
        if (c.last)
            last.body().currentTransform.position = *c.last;
        else
            last.MoveOutOfGame(match, false);
        hit.playerThatHit->pottedBalls = {&fourteen, &last};
        rule.ApplyRule(hit, false);

        EXPECT_TRUE(game.told.applyParams);
        EXPECT_EQ(game.told.canMoveCueBall, c.isInHand);
        // With j below i each pair is measured once. Balls that touch are 2 radii apart, and 1.99
        // leaves a hundredth of a radius for rounding.
        for (size_t i = 0; i < match.balls.size(); i++) {
            EXPECT_TRUE(match.balls[i]->inGame);
            for (size_t j = 0; j < i; j++)
                EXPECT_GT(Distance(match.balls[i]->body().currentTransform.position,
                                   match.balls[j]->body().currentTransform.position),
                          1.99f * match.balls[i]->radius());
        }
    }
}

} // namespace

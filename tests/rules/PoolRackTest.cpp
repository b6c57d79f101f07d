#include "rules/eightball/PoolRack.h"
#include "play/TestMatch.h"
#include "rules/framework/MatchBalls.h"

#include <gtest/gtest.h>

namespace {

class Racked : public PoolGameType {
    void SetUpGame(int) override { PoolRack::CreateBalls8BallPool(*match); }
};

TEST(PoolRack, FillsTheTableForEveryPoolGame) {
    struct Case {
        RulesName rules;
        size_t balls; // with the cue ball
        PoolBallType inTheMiddle;
    };
    for (const Case& wanted : {Case{RulesName::EightBallPoolRules, 16, PoolBallType::PoolBall8},
                               Case{RulesName::StraightPoolRules, 16, PoolBallType::PoolBall8},
                               Case{RulesName::FreePyramidRules, 16, PoolBallType::PoolBall5},
                               Case{RulesName::NineBallRules, 10, PoolBallType::PoolBall9},
                               Case{RulesName::SevenBallRules, 8, PoolBallType::PoolBall5}})
        for (const bool asItComes : {false, true}) {
            SCOPED_TRACE(EnumText(wanted.rules) + (asItComes ? " as it comes" : ""));
            TestTable table;
            PoolGameParams& params = *table.starter.gameParams;
            params.rulesName = wanted.rules;
            params.numBalls = 15;
            params.numLines = 5;
            params.putTopBallOn8Spot = asItComes;
            // Away from where the layout has its middle.
            const auto& spot = *table.table().BallPositionForBallType(PoolBallType::EightBall);
            const Vector3 usual = spot.positionTransform->transform.Position();
            spot.positionTransform->transform.SetPosition(usual - Vector3{0.1f, 0, 0});

            TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
            PoolGameType& game = table.GetScene().Make("Game").Add<Racked>();
            game.Init(match, nullptr);
            match.Init(table.starter, game);

            ASSERT_EQ(match.balls.size(), wanted.balls);
            const PoolBall& middle = *match.balls[5];
            EXPECT_EQ(middle.myType, wanted.inTheMiddle);
            const Vector3 place = middle.body().currentTransform.position;
            EXPECT_NEAR(place.x, asItComes ? usual.x : usual.x - 0.1f, 1e-3f);
            EXPECT_NEAR(place.z, usual.z, 1e-3f);
            EXPECT_TRUE(match.cueBall->inGame);
            EXPECT_LT(Distance(match.cueBall->body().currentTransform.position,
                               MatchBalls::SpotOf(match, PoolBallType::BrownBall)),
                      1e-3f);
            EXPECT_FALSE(match.IsAnyBallMoving());
        }
}

} // namespace

/*
 * Checks how a challenge turns results into stars, what its highest score is, and whether the
 * layouts in the data can be set up. The first two build challenges by hand, while the last walks
 * through the loaded list and measures it against the table shapes.
 */
#include "engine/TestGame.h"
#include "play/stages/PoolChallenges.h"
#include "table/model/TableShape.h"

#include <gmock/gmock.h>

namespace {

Challenge WithLeaders(std::initializer_list<ChallengeScore> scores) {
    Challenge challenge;
    for (const ChallengeScore& score : scores)
        challenge.leadOpponents.push_back({.challengeScore = score});
    return challenge;
}

TEST(Challenges, GiveStarsByWhomOneHasPassed) {
    Challenge challenge = WithLeaders({{5, 50}, {8, 80}, {12, 120}});
    // Each leader matched gives a star. Above the lowest, equal points also need a time no longer
    // than the leader's: 12 points in 121 seconds miss the 120 and stay at 2.
    const auto stars = [&](int points, float seconds) { return challenge.GetStarCount({points, seconds}); };
    EXPECT_EQ(stars(4, 1), 0);
    EXPECT_EQ(stars(5, 500), 1); // the lowest points are enough, whatever the time
    EXPECT_EQ(stars(6, 1), 1);
    EXPECT_EQ(stars(8, 79), 2);
    EXPECT_EQ(stars(12, 121), 2);
    EXPECT_EQ(stars(12, 120), 3); // as good is good enough
    challenge.useMinScore = true;
    challenge.minScore = 7;
    // 6 points would earn a star from the leader with 5, but the minimum of 7 comes first.
    EXPECT_EQ(stars(6, 1), 0);
    // With no leaders there is nobody left to pass, so even a zero score gets all three.
    EXPECT_EQ(WithLeaders({}).GetStarCount({0, 0}), 3);
}

TEST(Challenges, KnowTheHighestScore) {
    Challenge snooker;
    for (int red = 0; red < 15; red++)
        snooker.balls.push_back({.type = PoolBallType::RedBall});
    for (int color = 0; color < 6; color++)
        snooker.balls.push_back(
            {.type = static_cast<PoolBallType>(static_cast<int>(PoolBallType::YellowBall) + color)});
    // 15 reds, each followed by a black, give 15 * 8 = 120, and the colours add 27. That takes 15
    // * 2 + 6 = 36 shots.
    EXPECT_EQ(snooker.maxScore().score, 147);
    EXPECT_EQ(snooker.maxScore().shotsPlayed, 36);
    Challenge pool;
    pool.rulesName = RulesName::NineBallRules;
    EXPECT_EQ(pool.maxScore().score, 9); // a whole rack
    pool.balls = {{.type = PoolBallType::PoolBall1}, {.type = PoolBallType::DontTouchType}};
    // The ball that must not be touched adds nothing.
    EXPECT_EQ(pool.maxScore().score, 1);
}

// As they are written in assets/data/PoolChallenges.json.
TEST(Challenges, LieOnTheirTableWithoutTouching) {
    TestGame game;
    for (const auto& challenge : PoolChallenges::instance()->challenges) {
        SCOPED_TRACE(challenge->name);
        const bool isSnooker = challenge->tableConfigIndex == 1;
        const TableShape table = isSnooker ? TableShape::Snooker() : TableShape::Pool();
        const float radius = table.ballRadius * challenge->realBallScale();
        std::vector<BallSetting> balls = challenge->startBalls();
        // A layout has a cue ball exactly when it has other balls.
        EXPECT_EQ(challenge->startCueBall().has_value(), !balls.empty());
        if (balls.empty()) continue;
        balls.push_back(*challenge->startCueBall());
        for (const BallSetting& ball : balls) {
            EXPECT_LE(std::abs(ball.position.x), table.half.x - radius);
            EXPECT_LE(std::abs(ball.position.z), table.half.y - radius);
            for (const BallSetting& other : balls) {
                // Compares addresses, because two balls may be of the same type.
                if (&other == &ball) continue;
                EXPECT_GE(Distance(ball.position, other.position), 2 * radius - 0.0001f)
                    << EnumText(ball.type) << " and " << EnumText(other.type);
            }
        }
    }
}

} // namespace

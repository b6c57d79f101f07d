#include "match/actions/SpecialBalls.h"

#include "match/TestFrame.h"
#include "table/PocketPutManager.h"

#include <gmock/gmock.h>

namespace {

using Type = PoolBallType;

class SpecialShots : public testing::Test {
protected:
    TestFrame frame;

    PoolBall& BallAt(size_t index) { return *frame.Match().balls[index]; }
    void Start(std::vector<LaidBall> rack) {
        frame.Start(PoolGameParams::GameRules::Sandbox, std::move(rack));
    }
    void Strike(Vector3 velocity) {
        HitBallParams hit;
        hit.newVelocity = velocity;
        frame.Active().Strike(hit);
    }
};

TEST_F(SpecialShots, BombsPushWhatIsNear) {
    Start({{Type::CueBall, {}},
           {Type::BombBall, {0.3f, 0, 0}},
           {Type::PoolBall1, {0.3f, 0, 0.25f}},
           {Type::PoolBall2, {0.9f, 0, 0}},
           {Type::BombBall, {0.3f, 0, -0.2f}}});
    SpecialBalls::ApplyBomb(frame.Match(), BallAt(1));
    const auto speed = [&](size_t index) { return BallAt(index).body().myMotion.velocity; };
    EXPECT_EQ(speed(2), (Vector3{0, 0, 1}));
    EXPECT_EQ(speed(3), Vector3{});
    EXPECT_EQ(speed(4), Vector3{});

    frame.Match().StopAllBalls();
    Strike({2, 0, 0});
    ASSERT_TRUE(frame.PlayShot(60));
    EXPECT_FALSE(BallAt(1).inGame || BallAt(1).Owner().IsActive());
    EXPECT_TRUE(BallAt(4).inGame);
}

TEST_F(SpecialShots, FrozenBallsStopWhatHitsThemOnce) {
    Start({{Type::CueBall, {}}, {Type::FrozenBall, {0.12f, 0, 0}}});
    Strike({2, 0, 0});
    EXPECT_EQ(BallAt(1).myType, Type::FrozenBall); // the silent run left no trace
    frame.Frames(6);
    EXPECT_EQ(BallAt(1).myType, Type::PoolBall1);
    EXPECT_FALSE(BallAt(1).body().myMotion.isMoving());
    EXPECT_LT(frame.Match().cueBall->body().myMotion.velocity.x, -1);
    EXPECT_TRUE(frame.PlayShot(60));
}

TEST_F(SpecialShots, EndThoughAPottedBallHangsInItsPocket) {
    Start({{Type::CueBall, {}}, {Type::PoolBall1, {0, 0, 0.4f}}});
    frame.starter.pocketManager->fallingSpeed = 0;
    Strike({0, 0, 2});
    ASSERT_TRUE(frame.PlayShot(60));
    EXPECT_FALSE(BallAt(1).inGame || BallAt(1).Owner().IsActive());
    EXPECT_EQ(frame.starter.pocketManager->FallingBondiesCount(), 0);
}

} // namespace

/*
 * Checks the arithmetic behind a stroke without any controls: how spin takes speed from the ball,
 * how steep the cue must be held and what the cue ball meets first. The fixture wires a match, a
 * player and a white ball at the table's middle by hand, and each test adds its own balls.
 * Expected values are numbers worked out beforehand, compared within small tolerances.
 */
#include "aiming/StrikeMotion.h"
#include "base/Quaternion.h"
#include "play/PoolPlayerBase.h"
#include "play/TestMatch.h"

#include <gtest/gtest.h>

// A seat at a table that holds only what a test lays on it.
class StrikeMotionTest : public testing::Test {
protected:
    TestTable table;
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    PoolPlayerBase& player = table.GetScene().Make("Player").Add<PoolPlayerBase>();
    PoolBall& white = table.Lay(PoolBallType::CueBall, {});

    void SetUp() override {
        // The match gets its starter, world and cue ball before the player is initialised with it.
        match.starter = &table.starter;
        match.world = &table.world.world;
        match.cueBall = &white;
        player.Init(match, 0);
    }
};

TEST_F(StrikeMotionTest, SpinCostsSpeed) {
    const float radius = white.radius();
    struct Case {
        Vector3 spin;
        float speed;
        Vector3 turning; // times the radius
    };
    // A full spin leaves 2.4072 of the speed of 3, a factor of about 0.80, for top spin and side
    // spin alike. The turning differs: about x for top spin and about negative y for side spin.
    for (const Case& c :
         {Case{{}, 3, {}}, {{0, 1, 0}, 2.4072f, {2.2557f, 0, 0}}, {{1, 0, 0}, 2.4072f, {0, -2.5535f, 0}}}) {
        const auto motion = GetNewMotion(white.body(), Axis::forward, 3, c.spin);
        EXPECT_NEAR(motion.velocity.z, c.speed, 1e-3f);
        EXPECT_EQ(motion.velocity.y, 0);
        EXPECT_LT(Distance(motion.angularVelocity * radius, c.turning), 1e-3f) << c.spin.x << c.spin.y;
        // The factor on its own must agree with the speed that GetNewMotion gives for the same
        // spin.
        EXPECT_NEAR(GetSpeedFactorBecauseOfSpin(c.spin) * 3, c.speed, 1e-3f);
    }
}

TEST_F(StrikeMotionTest, TheCueRisesOverWhatLiesBehindTheBall) {
    PoolBall& behind = table.Lay(PoolBallType::PoolBall1, {});
    struct Case { // where nothing else is behind the ball, the cue clears the cushion
        Vector3 behind;
        float aim, angle, spinY;
    };
    // A ball 0.2 behind needs 14.06 degrees. At 0.1 the angle stops at the limit of 17, and the
    // rest is gained by striking higher, at 0.941. A ball in front, or 0.05 beside the line,
    // changes nothing: 2.94 is what the cushion asks for. With an aim of 90, behind means positive
    // x, where the cushion is farther away and 1.86 is enough.
    for (const Case& c : {Case{{0, 0, -0.2f}, 0, 14.06f, 0},
                          {{0, 0, -0.1f}, 0, 17, 0.941f},
                          {{0, 0, 0.1f}, 0, 2.94f, 0},
                          {{0.2f, 0, 0}, 90, 14.06f, 0},
                          {{-0.2f, 0, 0}, 90, 1.86f, 0},
                          {{0.05f, 0, -0.2f}, 0, 2.94f, 0}}) {
        table.PutBack(behind, c.behind);
        const AngleSpinResult result = FindAngleSpin(player, {}, 17, c.aim);
        EXPECT_NEAR(result.angleDeg, c.angle, 0.02f) << c.behind.x << " " << c.behind.z;
        EXPECT_NEAR(result.newSpin.y, c.spinY, 0.002f) << c.behind.x << " " << c.behind.z;
    }
    // A height of 0.07 over a distance of 1 is an angle of 4.004 degrees. That is more than the
    // 2.94 the cushion asks for, so it decides.
    player.minHeight = 0.07f;
    player.minDistance = 1;
    EXPECT_NEAR(FindAngleSpin(player, {}, 17, 0).angleDeg, 4.004f, 0.01f)
        << "never flatter than the cue can lie";
}

TEST_F(StrikeMotionTest, FindsTheFirstThingOnTheWay) {
    PoolBall& near = table.Lay(PoolBallType::PoolBall1, {0, 0, 0.3f});
    table.Lay(PoolBallType::PoolBall2, {0, 0, 0.5f});
    EXPECT_EQ(SphereCastCueBall(player).collidingBody2(), &near.body());
    player.aimAngle = 90; // to the left
    // Nothing lies on this side, so the cast ends at something that does not move, past x -1.
    EXPECT_FALSE(SphereCastCueBall(player).collidingBody2()->isDynamic());
    EXPECT_LT(SphereCastCueBall(player).collidingBody1PositionAtCollision().x, -1);

    const Vector3 size = table.table().tableSize();
    // The way asked for is twice as long as the table allows in x, so it ends halfway, at size.x
    // and half of size.z.
    const Vector3 end = MappingReboundEndInTable(player, {}, {size.x * 2, 0, size.z});
    EXPECT_NEAR(end.x, size.x, 1e-5f);
    EXPECT_NEAR(end.z, size.z / 2, 1e-5f);
    // Turning an angle into a direction and back must return it with its sign, so -120 does not
    // come back as 240.
    for (const float angle : {0.0f, 37.25f, 90.0f, -120.0f})
        EXPECT_NEAR(AngleForAim(AimDirection(angle)), angle, 1e-4f);
}

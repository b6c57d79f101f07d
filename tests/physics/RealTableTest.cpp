#include "base/Quaternion.h"
#include "strike/TrialTable.h"

#include <gtest/gtest.h>

using namespace KoruPhysics;

namespace {

// With cloth and balls as they are in play, what every player knows must come out.

struct Departure {
    float cueBall, objectBall; // degrees off the line the cue ball came on, once both roll
};

// The cue ball meets the other one at this fullness: 1 is head-on, 0.5 covers half of it.
Departure Cut(float fullness, Vector3 spin) {
    constexpr float speed = 2;
    TrialSetup setup;
    setup.settings.maxCollisionSubsteps = 60;
    setup.settings.resolverVersion = 1;
    setup.ballFriction = 0.02f; // new and polished
    setup.ballBounciness = 0.98f;
    const float aside = 2 * setup.ballRadius * (1 - fullness);
    setup.balls = {{"cue", {0, 0}, {{speed, 0, 0}, spin}}, {"object", {0.06f, aside}, {}}};
    TrialTable table(setup);
    for (int i = 0; i < 100; i++)
        table.world.Step(0.01f, 0.001f, 0);
    const auto angle = [&](int ball) {
        EXPECT_TRUE(table.balls[ball]->isRolling());
        return AngleBetween(table.balls[ball]->myMotion.velocity, {1, 0, 0});
    };
    return {angle(0), angle(1)};
}

TEST(RealTable, AStunnedBallLeavesSquareToTheObjectBall) {
    for (const float fullness : {0.25f, 0.5f, 0.75f}) {
        const Departure left = Cut(fullness, {});
        EXPECT_NEAR(left.cueBall + left.objectBall, 90, 4);
    }
}

TEST(RealTable, ARollingBallLeavesAHalfBallHitAtTheNaturalAngle) {
    const float rolling = -2 / 0.028575f; // about z, for a ball on its way along x
    EXPECT_NEAR(Cut(0.5f, {0, 0, rolling}).cueBall, 34, 2);
    for (const float fullness : {0.3f, 0.4f, 0.6f, 0.7f}) // nearly the same for all but thin and full hits
        EXPECT_NEAR(Cut(fullness, {0, 0, rolling}).cueBall, 30, 5);
}

TEST(RealTable, ASlidBallKeepsFiveSeventhsOfItsSpeed) {
    for (const float speed : {0.5f, 2.0f, 6.0f}) {
        TrialSetup setup;
        setup.balls = {{"", {0, 0}, {{speed, 0, 0}, {}}}};
        setup.clothRolling = 0;
        TrialTable table(setup);
        table.world.Step(3, 0.001f, 0);
        EXPECT_NEAR(table.balls[0]->myMotion.velocity.x, speed * 5 / 7, 0.002f);
    }
}

} // namespace

/*
 * Checks quaternions through what they do to axes, and angles through their wrapping at 360.
 */
#include "base/Quaternion.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_NEAR(a.x, b.x, 1e-4);
    EXPECT_NEAR(a.y, b.y, 1e-4);
    EXPECT_NEAR(a.z, b.z, 1e-4);
}

TEST(Quaternion, EulerTurnsAboutZThenXThenY) {
    // The turn about z takes x to y, which the turn about y leaves alone; the other way round, x
    // would end on the z axis.
    ExpectNear(Quaternion::Euler(0, 90, 90) * Vector3{1, 0, 0}, {0, 1, 0});
    ExpectNear(Quaternion::Euler(30, 40, 50) * Vector3{0, 0, 1}, {0.5567f, -0.5f, 0.6634f});
}

TEST(Quaternion, EulerReadsBack) {
    // Different angles can mean the same turn, above all with x at 90 or 270, so the turned axes
    // are compared and not the angles.
    for (const Vector3 angles :
         {Vector3{30, 40, 50}, {300, 200, 100}, {0, 0, 270}, {90, 30, 0}, {270, 30, 0}}) {
        const Quaternion q = Quaternion::Euler(angles), back = Quaternion::Euler(q.ToEuler());
        ExpectNear(back * Axis::forward, q * Axis::forward);
        ExpectNear(back * Axis::up, q * Axis::up);
    }
}

TEST(Quaternion, UnclampedBlendRunsOn) {
    // Blends the components, not the angle, so 1.2 of 90 degrees gives 105.2 and not 108.
    const Quaternion blend = LerpUnclamped(Quaternion::Euler(0, 0, 0), Quaternion::Euler(0, 90, 0), 1.2f);
    EXPECT_NEAR(blend.ToEuler().y, 105.2f, 0.05f);
}

TEST(Quaternion, LooksWhereItIsTold) {
    // The last two ways run along the up axis, where up alone cannot settle the roll.
    for (const Vector3 way : {Vector3{1, 0, 0}, {0, 0, -1}, {-1, 2, -3}, {0, 1, 0}, {0, -1, 0}})
        ExpectNear(Quaternion::LookRotation(way) * Axis::forward, way.Normalized());
    ExpectNear(Quaternion::LookRotation({1, -1, 0}) * Axis::up, Vector3{1, 1, 0}.Normalized());
    EXPECT_EQ(Quaternion::LookRotation({}), Quaternion{});
}

TEST(Angles, GoTheShortWay) {
    // From the first angle to the second, the opposite sign of MathEx::SubstractAngle.
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(DeltaAngle(10, 350), -20);
    // A quarter of the 20 degrees across zero: 350 + 5.
    EXPECT_FLOAT_EQ(LerpAngle(350, 10, 0.25f), 355);
    EXPECT_FLOAT_EQ(PingPong(2.5f, 1), 0.5f);
}

} // namespace

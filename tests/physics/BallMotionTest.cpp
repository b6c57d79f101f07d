#include "physics/PhysicsBody.h"

#include <gtest/gtest.h>

using namespace KoruPhysics;

namespace {

constexpr float radius = 0.028575f, step = 0.001f;

PhysicsBody Ball(Vector3 velocity, Vector3 spin) {
    PhysicsBody ball;
    ball.type = PhysicsBodyType::DynamicBody;
    ball.shape = std::make_shared<SphereShape>(radius);
    ball.ApplyForce({velocity, spin});
    return ball;
}

PhysicsConstants Cloth() {
    PhysicsConstants constants;
    constants.floorPhysicsDefinitions.dynamicFrictionCoefficient = 0.2f;
    constants.floorPhysicsDefinitions.rollingFrictionCoefficient = 0.01f;
    return constants;
}

TEST(BallMotion, SlidesThenRollsThenRests) {
    const struct {
        Vector3 spin;
        float rollsAt, speed, restsAt; // without spin it keeps five sevenths of 2 m/s
    } cases[] = {{{0, 0, 0}, 0.29f, 1.43f, 14.9f},
                 {{-100, 0, 0}, 0.71f, 0.61f, 6.95f},
                 {{100, 0, 0}, 0.13f, 2.24f, 23},
                 {{0, 30, 0}, 0.29f, 1.43f, 14.9f}};
    for (const auto& c : cases) {
        PhysicsBody ball = Ball({0, 0, 2}, c.spin);
        float time = 0;
        for (; !ball.isRolling(); time += step)
            ball.AdvanceTransformAndMotion(step, step, Cloth());
        EXPECT_NEAR(time, c.rollsAt, 0.01f);
        EXPECT_NEAR(ball.myMotion.velocity.z, c.speed, 0.01f);
        EXPECT_NEAR(ball.myMotion.angularVelocity.x, c.speed / radius, 0.4f);
        EXPECT_NEAR(ball.myMotion.angularVelocity.y, c.spin.y > 0 ? 27.1f : 0, 0.1f);
        for (; ball.myMotion.isMoving(); time += step)
            ball.AdvanceTransformAndMotion(step, step, Cloth());
        EXPECT_NEAR(time, c.restsAt, 0.1f);
        EXPECT_EQ(ball.currentTransform.position.x, 0);
    }
}

TEST(BallMotion, SideSpinDiesByItselfFromEitherSide) {
    for (const float spin : {20.0f, -20.0f}) {
        PhysicsBody ball = Ball({0, 0.5f, 0}, {0, spin, 0}); // a hop is dropped at once
        float time = 0;
        for (; ball.myMotion.isMoving(); time += 0.25f) {
            EXPECT_GE(ball.myMotion.angularVelocity.y * spin, 0);
            ball.AdvanceMotion(0.25f, Cloth());
            EXPECT_EQ(ball.myMotion.velocity.y, 0);
        }
        EXPECT_EQ(time, 2);
    }
}

TEST(BallMotion, ASumOfStepsTakesTheWholeTime) {
    PhysicsBody whole = Ball({1, 0, 0}, {}), parts = whole;
    whole.AdvanceTransformAndMotion(0.025f, 0.01f, Cloth());
    for (const float part : {0.01f, 0.01f, 0.025f - 0.01f - 0.01f})
        parts.AdvanceTransformAndMotion(part, part, Cloth());
    EXPECT_EQ(whole.currentTransform.position.x, parts.currentTransform.position.x);
    EXPECT_EQ(whole.myMotion.velocity.x, parts.myMotion.velocity.x);
}

TEST(BallMotion, APushAboveTheCentreGivesTopSpin) {
    PhysicsBody ball = Ball({}, {});
    ball.shape->mass = 0.17f;
    ball.ApplyPush({.force = {0, 0, 34}, .radiusVectGlobal = {0, 0, -1}, .time = 0.01f});
    EXPECT_FLOAT_EQ(ball.myMotion.velocity.z, 2); // through the centre: only speed
    EXPECT_FALSE(ball.myMotion.angularVelocity.x != 0);
    ball.Stop();
    ball.ApplyPush({.force = {0, 0, 34}, .radiusVectGlobal = {0, 1, 0}, .time = 0.001f});
    EXPECT_GT(ball.myMotion.angularVelocity.x, 0);
    EXPECT_GT(ball.myMotion.velocity.z, 0);

    PhysicsBody cushion = Ball({}, {});
    cushion.type = PhysicsBodyType::StaticBody;
    cushion.ApplyPush({.force = {0, 0, 34}, .radiusVectGlobal = {0, 1, 0}, .time = 0.01f});
    EXPECT_FALSE(cushion.myMotion.isMoving());
}

TEST(PhysicsBody, ACopySharesShapeAndMaterialOnly) {
    PhysicsBody ball = Ball({1, 0, 0}, {}), copy = ball;
    copy.physicsDefinitions->applyThrow = true;
    copy.Stop();
    copy.currentTransform.position.x = 5;
    EXPECT_TRUE(ball.physicsDefinitions->applyThrow);
    EXPECT_EQ(ball.myMotion.velocity.x, 1);
    EXPECT_EQ(ball.currentTransform.position.x, 0);
}

TEST(Material, TheHigherPriorityCountsAndTheSecondOnATie) {
    PhysicsBodyDefinition a, b;
    a.restitutionCoefficient = 0.9f;
    b.restitutionCoefficient = 0.5f;
    EXPECT_EQ(PhysicsBodyDefinition::Restitution(a, b), 0.5f);
    EXPECT_EQ(PhysicsBodyDefinition::Restitution(b, a), 0.9f);
    a.coefficientOfRestitutionPriority = 1;
    EXPECT_EQ(PhysicsBodyDefinition::Restitution(a, b), 0.9f);

    a.dynamicFrictionPriority = 1;
    a.dynamicFrictionCoefficient = 0.3f;
    a.frictionCoefficients = {0.01f, 0.108f, 1.088f};
    EXPECT_EQ(PhysicsBodyDefinition::DynamicFriction(a, b, 2), 0.3f);
    a.useVelocityFriction = true;
    EXPECT_FLOAT_EQ(PhysicsBodyDefinition::DynamicFriction(a, b, 0), 0.118f);
    EXPECT_FLOAT_EQ(PhysicsBodyDefinition::DynamicFriction(a, b, -2), 0.01f + 0.108f * std::exp(-2.176f));
}

} // namespace

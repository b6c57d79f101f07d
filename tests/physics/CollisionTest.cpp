/*
 * Sweeps one body towards another and compares the time, the place and the outcome of the hit with
 * values worked out by hand. Small builders make the bodies, then a sweep fills a Collision from
 * two ColliderBody wrappers, and the resolution cases resolve that same Collision and read its
 * motionResolution. Movement during the sweep and velocity during the resolution are kept apart,
 * so one can change without the other. Most resolution cases run with resolver versions 0 and 1
 * and hold both to the same expectations.
 */
#include "physics/CollisionDetection.h"

#include <gtest/gtest.h>

using namespace KoruPhysics;

namespace {

// Two balls of the default radius touch when their centres are 1 apart; the distances in the cases
// below build on that.
PhysicsBody Ball(Vector3 position, float radius = 0.5f) {
    PhysicsBody ball;
    ball.type = PhysicsBodyType::DynamicBody;
    ball.shape = std::make_shared<SphereShape>(radius);
    ball.currentTransform.position = position;
    return ball;
}

// Joins neighbouring points, so n points give n - 1 lines, and fewer than two give a chain without
// lines. The body type keeps its default, unlike that of a ball.
PhysicsBody Cushion(std::vector<Vector3> points) {
    PhysicsBody cushion;
    auto chain = std::make_shared<CompositeLineShape>();
    for (size_t i = 1; i < points.size(); i++)
        chain->lines.emplace_back(points[i - 1], points[i]);
    cushion.shape = chain;
    return cushion;
}

// Lets `one` move while `two` waits.
Collision Meet(PhysicsBody& one, Vector3 movement, PhysicsBody& two) {
    // The velocity is swapped only while the ColliderBody objects are built, so the sweep follows
    // `movement` while a later resolution finds the body's own velocity again. Without the
    // restore, the resolution cases would work with the sweep's speed.
    const Vector3 velocity = one.myMotion.velocity;
    one.myMotion.velocity = movement;
    // The durations 1 and 0 make `movement` the whole path of `one` and keep `two` in place, so a
    // time of impact is a fraction of that path.
    ColliderBody a(one, 1), b(two, 0);
    one.myMotion.velocity = velocity;
    Collision collision;
    CollisionDetection::TryGetCollision(a, b, collision);
    return collision;
}

TEST(CollisionDetection, BallsMeetOnTheirWay) {
    const struct {
        Vector3 start, movement;
        float timeOfImpact; // below 0: they pass
    } cases[] = {
        {{-2, 0, 0}, {1, 0, 0}, 1},         // to the very end
        {{-2, 0, 0}, {0.75f, 0, 0}, -1},    // too short
        {{-2, 7, 0}, {2, 0, 0}, 0.5f},      // heights do not matter
        {{-2, 0, 1.1f}, {4, 0, 0}, -1},     // beside it
        {{-2, 0, 0}, {-4, 0, 0}, -1},       // away
        {{-0.9f, 0, 0}, {0.1f, 0, 0}, 0},   // touching before it began
        {{-0.9f, 0, 0}, {1e-6f, 0, 0}, 0},  // however slowly
        {{-0.9f, 0, 0}, {-0.1f, 0, 0}, -1}, // and parting
    };
    for (const auto& c : cases) {
        PhysicsBody one = Ball(c.start), two = Ball({});
        const Collision collision = Meet(one, c.movement, two);
        EXPECT_EQ(collision.isColliding, c.timeOfImpact >= 0);
        // A pass leaves the time at 0, the same as a touch at the start, so only isColliding tells
        // the two apart.
        EXPECT_FLOAT_EQ(collision.timeOfImpact, std::max(c.timeOfImpact, 0.0f));
    }
    PhysicsBody one = Ball({-2, 0, 0}), two = Ball({});
    // At the impact the moving centre is at -1 and the other at 0, so the surfaces meet halfway.
    EXPECT_FLOAT_EQ(Meet(one, {1, 0, 0}, two).collisionPoint.x, -0.5f);
}

// The centre has to come within 0.5 of the line. From z = -2 that is 1.5 of a movement of 3, hence
// 0.5. Past the end, x = 5.3 is 0.3 off the tip, so contact comes at z = -0.4, since 0.3² + 0.4² =
// 0.5²; that is 1.6 of 4, hence 0.4.
TEST(CollisionDetection, BallsMeetCushions) {
    const struct {
        Vector3 start, movement;
        float timeOfImpact;
        Vector3 point;
    } cases[] = {
        {{0, 0, -2}, {0, 0, 3}, 0.5f, {0, 0, 0}},     // square
        {{-1, 0, -1.5f}, {2, 0, 2}, 0.5f, {0, 0, 0}}, // at an angle
        {{5.3f, 0, -2}, {0, 0, 4}, 0.4f, {5, 0, 0}},  // past the end: the tip
        {{5.6f, 0, -2}, {0, 0, 4}, -1, {}},           // clear of the tip
        {{0, 0, -0.5f}, {1, 0, 0}, -1, {}},           // along it, touching
        {{0, 0, -0.4f}, {1, 0, 0}, -1, {}},           // along it, a little inside
        {{0, 0, -0.4f}, {0, 0, 0}, -1, {}},           // lying there
        {{0, 0, -0.4f}, {0, 0, 1e-4f}, 0, {0, 0, 0}}, // pressing into it
        {{0, 0, -0.4f}, {0, 0, -1e-4f}, -1, {}},      // leaving it slowly
        {{0, 0, -0.5001f}, {0, 0, 4e-6f}, -1, {}},    // not there yet
    };
    for (const auto& c : cases) {
        PhysicsBody ball = Ball(c.start), cushion = Cushion({{-5, 0, 0}, {5, 0, 0}});
        const Collision hit = Meet(ball, c.movement, cushion);
        SCOPED_TRACE(testing::Message() << c.start.x << ' ' << c.start.z);
        ASSERT_EQ(hit.isColliding, c.timeOfImpact >= 0);
        // Without a hit there is no time or point to compare.
        if (!hit.isColliding) continue;
        EXPECT_EQ(hit.body1.body, &ball);
        EXPECT_NEAR(hit.timeOfImpact, c.timeOfImpact, 1e-5f);
        EXPECT_LT(Distance(hit.collisionPoint, c.point), 1e-5f);
    }
}

// The cushion goes in first on purpose: TryGetCollision exchanges its arguments, so that body1 is
// the ball whichever way round they came.
TEST(CollisionDetection, TheBallComesFirst) {
    PhysicsBody ball = Ball({0, 0, -2}), cushion = Cushion({{-5, 0, 0}, {5, 0, 0}});
    ball.myMotion.velocity = {0, 0, 3};
    ColliderBody one(cushion, 1), two(ball, 1);
    Collision collision;
    ASSERT_TRUE(CollisionDetection::TryGetCollision(one, two, collision));
    // The caller's own `one` has changed too, so code that goes on using it after the call must
    // expect the other body.
    EXPECT_EQ(one.body, &ball);
    EXPECT_EQ(collision.body1.body, &ball);
}

// A line with usesNormal stops only what moves against its normal. The ball travels along +z, so
// the normal (0, 0, -1) faces it and (0, 0, 1) lets it through.
TEST(CollisionDetection, OneSidedLinesLetBallsOut) {
    PhysicsBody ball = Ball({0, 0, -2}), line;
    auto shape = std::make_shared<LineShape>(Vector3{-5, 0, 0}, Vector3{5, 0, 0});
    shape->usesNormal = true;
    shape->normal = {0, 0, -1};
    line.shape = shape;
    EXPECT_TRUE(Meet(ball, {0, 0, 3}, line).isColliding);
    shape->normal = {0, 0, 1};
    EXPECT_FALSE(Meet(ball, {0, 0, 3}, line).isColliding);
}

// Ball one runs into two along x.
Collision Struck(PhysicsBody& one, PhysicsBody& two, int resolverVersion) {
    // The path of 3 is merely long enough to close the gap of 1. The speeds to be resolved are
    // those the caller has put in myMotion.
    Collision collision = Meet(one, {3, 0, 0}, two);
    collision.resolverVersion = resolverVersion;
    collision.ResolveCollision();
    return collision;
}

TEST(CollisionResolution, EqualBallsShareTheSpeed) {
    for (const int version : {0, 1})
        for (const float e : {1.0f, 0.9f}) {
            PhysicsBody one = Ball({-2, 0, 0}), two = Ball({});
            one.myMotion.velocity = {2, 0, 0};
            two.physicsDefinitions->restitutionCoefficient = one.physicsDefinitions->restitutionCoefficient =
                e;
            const Collision collision = Struck(one, two, version);
            // With e = 0.9 the striker keeps 0.1 and the other ball gets 1.9. Together that is 2,
            // as before the hit.
            EXPECT_FLOAT_EQ(collision.body1.motionResolution.velocity.x, (1 - e) * 0.5f * 2);
            EXPECT_FLOAT_EQ(collision.body2.motionResolution.velocity.x, (1 + e) * 0.5f * 2);
            EXPECT_EQ(one.myMotion.velocity.x, 2); // nobody has moved yet
        }
}

TEST(CollisionResolution, ACushionTurnsABallBackAndGivesItSpin) {
    for (const int version : {0, 1}) {
        PhysicsBody ball = Ball({-2, 0, 0}), cushion = Cushion({{0, 0, -5}, {0, 0, 5}});
        ball.myMotion.velocity = {2, 0, 0.5f};
        cushion.physicsDefinitions->restitutionCoefficient = 0.8f;
        // The speed into the cushion comes back times the restitution, 2 * 0.8 = 1.6. Struck can
        // be repeated on the same ball because the result stays in the Collision.
        EXPECT_FLOAT_EQ(Struck(ball, cushion, version).body1.motionResolution.velocity.x, -1.6f);
        EXPECT_FLOAT_EQ(Struck(ball, cushion, version).body1.motionResolution.velocity.z, 0.5f);
        cushion.physicsDefinitions->useHeightOffsetInCollision = true; // 0.4 of the radius above the centre
        const float inertia = ball.shape->MomentOfInertiaWithoutMass();
        // The ball's velocity changes by 2 + 1.6 = 3.6, and the contact lies 0.4 * 0.5 = 0.2 above
        // the centre. Mass cancels out, hence the inertia without it.
        EXPECT_FLOAT_EQ(Struck(ball, cushion, version).body1.motionResolution.angularVelocity.z,
                        3.6f * 0.4f * 0.5f / inertia);
    }
}

TEST(CollisionResolution, FrictionThrowsOnlyWhoeverMayBeThrown) {
    for (const int version : {0, 1}) {
        PhysicsBody one = Ball({-2, 0, 0}), two = Ball({});
        // Spin about y rubs the contact point sideways along z, and spin about z rubs it up and
        // down. The first can throw the other ball, the second can set it turning about z.
        one.myMotion = {{2, 0, 0}, {0, 20, 5}};
        two.physicsDefinitions->restitutionCoefficient = 1;
        two.physicsDefinitions->dynamicFrictionCoefficient = 0.06f;
        EXPECT_EQ(Struck(one, two, version).body2.motionResolution.velocity.z, 0);
        EXPECT_NE(Struck(one, two, version).body2.motionResolution.angularVelocity.z, 0); // like two cogs
        two.physicsDefinitions->applyThrow = true;
        EXPECT_NE(Struck(one, two, version).body2.motionResolution.velocity.z, 0);
        // applyThrow is set on `two` alone, so the striker gets no sideways speed in return.
        EXPECT_EQ(Struck(one, two, version).body1.motionResolution.velocity.z, 0);
    }
}

TEST(CollisionResolution, AnUnknownResolverLeavesTheBodiesAlone) {
    PhysicsBody one = Ball({-2, 0, 0}), two = Ball({});
    one.myMotion.velocity = {2, 0, 0};
    Collision collision = Meet(one, {3, 0, 0}, two);
    // Versions 0 and 1 are the ones resolved above. With 2, even the call that applies the result
    // must change neither place nor speed.
    collision.resolverVersion = 2;
    collision.ResolveCollisionAndApply();
    EXPECT_EQ(one.currentTransform.position.x, -2);
    EXPECT_EQ(one.myMotion.velocity.x, 2);
}

} // namespace

/*
 * Checks how the physics world spends time and how it collects bodies from scene objects. An
 * update spends its time in whole steps and keeps the remainder in currentTime, from which the
 * shown position is worked out. Filling walks down from the world's object and turns colliders
 * into bodies in scene order.
 */
#include "table/TestTable.h"

#include <gmock/gmock.h>

namespace {

using KoruPhysics::PhysicsBody;

TEST(KoruPWorld, TakesWholeStepsAndKeepsTheRest) {
    TestGame game;
    KoruPWorld& world = game.GetScene().Make("World").Add<KoruPWorld>();
    world.updateMode = KoruPWorld::UpdateMode::KoruUpdate;
    auto& object = game.GetScene().Make("Ball");
    object.Add<KoruPSphereCollider>().sphere->radius = 0.03f;
    KoruPBody& ball = object.Add<KoruPBody>();
    ball.body.type = KoruPhysics::PhysicsBodyType::DynamicBody;
    world.world.AddPhysicsBody(ball.GetBodyWithShape());
    ball.body.myMotion.velocity = {1, 0, 0};
    const auto x = [&] { return ball.body.currentTransform.position.x; };

    // 0.25 s buys two steps of 0.1 s. The result is the rest as a fraction of a step, 0.05 / 0.1 =
    // 0.5, and the next 0.02 s raises it to 0.7 without a step.
    EXPECT_NEAR(world.UpdateWithTimestep(0.25f), 0.5f, 1e-5f); // ten steps a second
    EXPECT_NEAR(x(), 0.2f, 1e-5f);
    EXPECT_NEAR(world.UpdateWithTimestep(0.02f), 0.7f, 1e-5f);
    EXPECT_NEAR(x(), 0.2f, 1e-5f);

    // Shown between two steps, at its own height.
    object.transform.SetPosition({0, 7.9f, 0});
    // Moves what is shown, not the body: 0.2 plus 0.07 s at speed 1 gives 0.27.
    ball.SyncSceneTransformWithTime(world.koruTimestep(), world.currentTime / world.koruTimestep());
    EXPECT_NEAR(object.transform.Position().x, 0.27f, 1e-5f);
    EXPECT_FLOAT_EQ(object.transform.Position().y, 7.9f);
    EXPECT_NEAR(x(), 0.2f, 1e-5f);

    // A strike with steps of its own, over the ends of its windows too.
    world.currentTime = 0;
    // The rest of 0.07 s was dropped above, so five calls of 0.05 s end at 0.45.
    for (int call = 1; call <= 5; call++) {
        world.UpdateWithIntegrateTimestep(0.05f, 0.05f, 0.1f);
        EXPECT_NEAR(x(), 0.2f + 0.05f * static_cast<float>(call), 1e-5f);
    }
    const float before = x();
    world.UpdateWithTimestep(3600); // the device was put aside
    // At speed 1 an hour would carry the ball 3600 units, so the time made up for has to be
    // capped, here below five steps.
    EXPECT_LT(x(), before + 0.5f);
    EXPECT_EQ(world.UpdateWithIntegrateTimestep(0.05f, 0, 0), 0); // sizes from the wire may be nonsense
}

TEST(KoruPWorld, IsFilledFromTheScene) {
    TestGame game;
    SceneObject& root = game.GetScene().Make("Root");
    KoruPWorld& world = root.Add<KoruPWorld>();
    const auto line = [](SceneObject& parent, const char* name) -> SceneObject& {
        SceneObject& object = parent.AddChild(name);
        object.Add<KoruPLineCollider>().line->point2 = {1, 0, 0};
        return object;
    };
    SceneObject& wall = line(root, "Wall");
    wall.tag = "Wall";
    line(wall, "Below");
    SceneObject& hidden = line(root, "Hidden");
    line(hidden, "Below hidden");
    // Takes its child out of the scene as well, so neither line may become a body.
    hidden.SetActive(false);
    SceneObject& chain = root.AddChild("Chain");
    chain.Add<KoruPCompositeLineCollider>();
    chain.transform.SetLocalPosition({0, 0, 2});
    // Lines below a composite collider join its one body, here two levels deep, instead of getting
    // bodies of their own.
    SceneObject& mirrored = line(chain, "Mirrored");
    mirrored.transform.SetLocalScale({-1, 1, 1});
    line(mirrored, "Deeper");
    SceneObject& shapeless = root.AddChild("Shapeless");
    shapeless.Add<KoruPBody>();
    line(shapeless, "Below shapeless");

    Log::Capture log;
    world.InitializeWorldFromChildren();
    EXPECT_TRUE(log.Contains("Shapeless has not got any shape"));
    const auto& bodies = world.world.physicsBodies();
    ASSERT_EQ(bodies.Count(), 4); // the wall and what is below it, the chain, and below the shapeless one
    EXPECT_EQ(bodies[0]->tag, "Wall");
    const auto* shape = bodies[2]->GetShape<KoruPhysics::CompositeLineShape>();
    ASSERT_TRUE(shape);
    ASSERT_EQ(shape->lines.size(), 2u);
    // The mirroring is worked into the points, while the chain's offset of 2 stays in the body's
    // transform.
    EXPECT_EQ(shape->lines[0].point2, (Vector3{-1, 0, 0}));
    EXPECT_EQ(bodies[2]->currentTransform.position, (Vector3{0, 0, 2}));

    world.InitializeWorldFromChildren();
    // A second filling replaces the bodies; adding to them would give 8.
    EXPECT_EQ(bodies.Count(), 4);
}

} // namespace

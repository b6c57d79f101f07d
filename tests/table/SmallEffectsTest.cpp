/*
 * Checks the small visual effects by stepping time in chosen frames and reading back positions,
 * rotations, material values and particles. The fixture gives each test a fresh game with one
 * object, to which the effect under test is added. Frame lengths are picked so that the expected
 * value can be worked out by hand.
 */
#include "engine/TestGame.h"
#include "engine/render/MeshRenderer.h"
#include "table/effects/BounceAnimTransform.h"
#include "table/effects/Flashes.h"
#include "table/effects/ParticleAttractors.h"
#include "table/effects/SphereRotator.h"
#include "table/effects/TileScroller.h"

#include <gtest/gtest.h>

struct SmallEffectsTest : testing::Test {
    TestGame game;
    SceneObject& object = game.GetScene().Make("Object");
};

TEST_F(SmallEffectsTest, ABounceGoesToAndFro) {
    auto& bounce = object.Add<BounceAnimTransform>();
    bounce.objectToBounce = &object;
    bounce.positionTo = {2, 0, 0};
    game.Frame(1.5);
    // One way takes a second. At 1.5 seconds the bounce is halfway back, 2 * (2 - 1.5) = 1, and at
    // 1.75 it is at 2 * (2 - 1.75) = 0.5.
    EXPECT_FLOAT_EQ(object.transform.LocalPosition().x, 1);
    game.Frame(0.25);
    EXPECT_FLOAT_EQ(object.transform.LocalPosition().x, 0.5f);
    bounce.SetToEnd();
    EXPECT_EQ(object.transform.LocalPosition().x, 2);
    bounce.SetToStart();
    bounce.stop = true;
    game.Frame(0.5);
    EXPECT_EQ(object.transform.LocalPosition().x, 0);
}

TEST_F(SmallEffectsTest, AMovedSphereSeemsToRoll) {
    object.Add<SphereRotator>();
    game.Frame();
    object.transform.SetPosition({0.1f, 0, 0});
    game.Frame();
    // 32.84 degrees are 0.573 radians, so 0.1 of travel matches rolling on a radius of about
    // 0.174. Moving to +x turns the sphere the negative way around forward.
    EXPECT_EQ(object.transform.Rotation(), Quaternion::AngleAxis(-32.84f, Axis::forward));
}

TEST_F(SmallEffectsTest, FlashesAndScrollersWriteMaterials) {
    auto& renderer = object.Add<MeshRenderer>();
    renderer.materials = {Material::Load("effects/Glow"), Material::Load("effects/Dust")};
    auto& scroller = object.Add<TileScroller>();
    // Beyond the two materials there are, which makes the scroller write to the last one and leave
    // the first alone.
    scroller.materialIndex = 9;
    game.Frame(0.75);
    game.Frame(0.5);
    // 0.75 + 0.5 = 1.25 seconds, and the offset wraps at 1, which leaves 0.25.
    EXPECT_FLOAT_EQ(renderer.GetMaterial(1)->Vector("_MainTex_ST").z, 0.25f);
    EXPECT_EQ(renderer.GetMaterial(0)->Vector("_MainTex_ST").z, 0);

    object.Add<Flashes>([&](Flashes& flashes) { flashes.transparentObjects = {&object}; });
    const auto alpha = [&] { return renderer.GetMaterial()->Number("_Alpha"); };
    EXPECT_EQ(alpha(), 0);
    float brightest = 0, seconds = 0;
    for (; seconds < 3.3f; seconds += 0.02f) {
        game.Frame(0.02);
        brightest = std::max(brightest, alpha());
        // The flash must stay dark for its first 0.9 seconds; the loop runs long enough to catch a
        // bright moment after that.
        EXPECT_TRUE(alpha() == 0 || seconds >= 0.9f);
    }
    EXPECT_GT(brightest, 0.85f);
}

TEST_F(SmallEffectsTest, ParticlesArriveAtTheTarget) {
    // Only the explicit Emit calls may make particles, or the counts below would not hold.
    auto& system = object.Add<ParticleSystem>([](ParticleSystem& s) { s.playsWhenShown = false; });
    auto& attractor = object.Add<FromToParticleAttractor>();
    SceneObject& purse = game.GetScene().Make("Purse");
    purse.transform.SetPosition({10, 0, 0});
    attractor.target = &purse;
    system.Emit(1);
    game.Frame(0.4);
    system.Emit(1); // must not disturb the first, nor take over its way
    const Vector3 start = system.particles[0].position;
    game.Frame(0.59);
    EXPECT_LT(Distance(system.particles[0].position, {10, 0, 0}), 0.5f);
    EXPECT_GT(Distance(system.particles[0].position, start), 8);
    // The first particle is now 1.01 seconds old and gone, so index 0 is the second one, aged 0.61
    // and still more than 6 away. At 0.98 it has nearly arrived.
    game.Frame(0.02);
    ASSERT_EQ(system.particles.size(), 1);
    const float before = Distance(system.particles[0].position, {10, 0, 0});
    EXPECT_GT(before, 6);
    game.Frame(0.37);
    EXPECT_LT(Distance(system.particles[0].position, {10, 0, 0}), 1);
    EXPECT_EQ(attractor.numParticlesAlive(), 1);
}

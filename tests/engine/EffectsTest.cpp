#include "engine/TestGame.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Trail.h"

#include <gtest/gtest.h>

namespace {

struct EffectsTest : testing::Test {
    TestGame game;
    SceneObject& object = game.GetScene().Make("Effect");
};

TEST_F(EffectsTest, ParticlesLiveInGameTimeAndWithThoseBelow) {
    ParticleSystem& sparks = object.Add<ParticleSystem>([](ParticleSystem& s) {
        s.playsWhenShown = false;
        s.burst = 30;
        s.maxParticles = 20;
        s.duration = 0.1f;
        s.lifetime = {0.5f, 0.5f};
        s.speed = {2, 2};
    });
    ParticleSystem& smoke = object.AddChild("Smoke").Add<ParticleSystem>([](ParticleSystem& s) {
        s.playsWhenShown = false;
        s.isLooping = true;
        s.rate = 100;
    });
    game.Frame();
    EXPECT_FALSE(sparks.IsAlive());
    sparks.Play();
    EXPECT_EQ(sparks.particles.size(), 20u);
    game.Frame(0.25);
    for (const Particle& p : sparks.particles) {
        EXPECT_NEAR(p.position.Magnitude(), 0.5f, 1e-4f);
        EXPECT_NEAR(p.remainingLifetime, 0.25f, 1e-4f);
    }
    EXPECT_NEAR(static_cast<double>(smoke.particles.size()), 25, 1);
    game.app.clock.SetScale(0);
    game.Frame(10);
    EXPECT_EQ(sparks.particles.size(), 20u);
    game.app.clock.SetScale(1);
    game.Frame(0.3);
    EXPECT_TRUE(sparks.particles.empty());
    EXPECT_TRUE(sparks.IsAlive()); // the smoke is
    sparks.Stop();
    game.Frame(0.1);
    EXPECT_TRUE(sparks.IsAlive());
    sparks.Clear();
    EXPECT_FALSE(sparks.IsAlive());
}

TEST_F(EffectsTest, ATrailFollowsAndFades) {
    Trail& trail = object.Add<Trail>();
    trail.material = std::make_shared<Material>("Unlit/Glow");
    const Camera& camera = game.GetScene().Make("Camera").Add<Camera>();
    const auto isSeen = [&] {
        std::vector<DrawCall> calls;
        trail.Collect(camera, calls);
        return !calls.empty();
    };
    for (int i = 0; i < 5; i++) {
        object.transform.SetPosition({0.1f * static_cast<float>(i), 0, 3});
        game.Frame(0.1);
    }
    EXPECT_TRUE(isSeen());
    trail.isEmitting = false;
    object.transform.SetPosition({5, 0, 3});
    game.Frame(0.1);
    EXPECT_TRUE(isSeen());
    game.Frame(0.5);
    EXPECT_FALSE(isSeen());
}

} // namespace

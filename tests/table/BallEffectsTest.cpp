/*
 * Checks what balls show and sound like: glow, shaking, particles, trail, markers, path lines and
 * the effects that answer hits. Each test starts from a fresh table with one cue ball, sets a
 * state through the ball or a manager, and reads the scene objects directly, after some frames
 * where something has to move. The last one rolls seven balls with effects and sounds on and
 * counts memory allocations.
 */
#include "engine/Allocations.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Trail.h"
#include "play/shots/CollisionEvent.h"
#include "play/shots/HitInfo.h"
#include "table/BallMarkersOptimal.h"
#include "table/BallPathDisplay.h"
#include "table/PoolBallEffects.h"
#include "table/TestTable.h"
#include "table/effects/BounceAnimTransform.h"
#include "table/effects/CollisionParticleManager.h"
#include "table/effects/ShakeTransform.h"
#include "table/sound/SnookerSounds.h"
#include "ui/widgets/UISprite.h"

#include <gtest/gtest.h>

// The order of the members matters: ball is laid on table and effects is taken from ball, and
// members are initialised from top to bottom.
struct BallEffectsTest : testing::Test {
    TestTable table;
    PoolBall& ball = table.Lay(PoolBallType::CueBall, {});
    PoolBallEffects& effects = *ball.effects;
};

TEST_F(BallEffectsTest, ShineWithThePower) {
    BounceAnimTransform& glow = *effects.bounceAnims.front();
    ShakeTransform& shake = *effects.shakes.front();
    const Transform& model = ball.ballRenderer->GetTransform();
    ball.SetEffectsIntensity(0.4f, false);
    EXPECT_TRUE(effects.Owner().IsActive());
    EXPECT_EQ(glow.alphaMultiply, 0.4f);
    table.Frames(5);
    EXPECT_EQ(model.LocalPosition(), Vector3());
    const float time = glow.time;
    EXPECT_GT(time, 0);
    ball.SetEffectsIntensity(1, true); // goes on, and trembles now
    // The same time right after the call shows that a change of power doesn't restart the glow.
    EXPECT_EQ(glow.time, time);
    EXPECT_EQ(shake.transformToShake, &ball.ballRenderer->Owner());
    table.Frames(5);
    EXPECT_GT(model.LocalPosition().Magnitude(), 0);
    // No power wins over the shake asked for: the model returns to its place and the effects are
    // switched off.
    ball.SetEffectsIntensity(0, true);
    EXPECT_EQ(model.LocalPosition(), Vector3());
    EXPECT_FALSE(effects.Owner().IsActive());
}

TEST_F(BallEffectsTest, FollowKindAndSpeed) {
    auto& config = effects.particles.front();
    // Each entry maps a range of speeds to a range of lifetimes. Speed 0.5 lies halfway from 0 to
    // 1 and gives 0.35, halfway from 0.2 to 0.5. Speed 4 lies in neither range, so the 0.75 of the
    // case before stays, and the order of the cases matters.
    config.velocityList = {{{0, 1}, {0.2f, 0.5f}}, {{1, 3}, {0.5f, 1}}};
    struct Case {
        float speed, lifetime;
    };
    for (const Case& c : {Case{0.5f, 0.35f}, {1, 0.5f}, {2, 0.75f}, {4, 0.75f}}) {
        ball.SetVelocityForEffects(c.speed);
        EXPECT_FLOAT_EQ(config.particleSystem->lifetimeMultiplier, c.lifetime) << c.speed;
    }
    ball.SetParticlesActive(true);
    EXPECT_TRUE(effects.trail->Owner().IsActive() && config.particleSystemGO->IsActive());
    ball.myType = PoolBallType::PoolBall2;
    ball.SetParticlesActive(true);
    EXPECT_FALSE(effects.trail->Owner().IsActive()); // the cue ball's alone
    EXPECT_GT(config.particleSystem->startColor.b, config.particleSystem->startColor.r);

    effects.transformsToScale = {&ball.Owner()};
    ball.SetScaleOverride(2);
    ball.SetScaleOverride(2);
    EXPECT_EQ(ball.GetTransform().LocalScale().x, 4);
    PoolBall& plain = table.GetScene().Make("Plain").Add<PoolBall>();
    plain.SetEffectsIntensity(1, true); // nothing to show
    plain.SetParticlesActive(true);
}

TEST_F(BallEffectsTest, MarkersAndPathsAreUsedAgain) {
    auto& markers = *Copy(*SceneTemplates::Find("table/BallMarkers")).Get<BallMarkersOptimal>();
    PoolBall& other = table.Lay(PoolBallType::PoolBall2, {0.5f, 0, 0.1f});
    const auto shown = [&] {
        int count = 0;
        for (const BallMarker* marker : markers.Owner().GetAllBelow<BallMarker>())
            count += marker->Owner().IsActive();
        return count;
    };
    markers.ShowMarkers({&ball, &other}, {}, true);
    // With false these three join the two already shown, and a ball named twice gets two markers:
    // 2 + 3 = 5. With true, as further down, the earlier ones go first, which leaves 1.
    markers.ShowMarkers({&ball, &other, &other}, {}, false);
    EXPECT_EQ(shown(), 5);
    markers.HideMarkers();
    EXPECT_EQ(shown(), 0);
    markers.ShowMarkers();
    EXPECT_EQ(shown(), 5);
    markers.ShowMarkers({&other}, {}, true);
    EXPECT_EQ(shown(), 1);

    SceneObject& cloth = table.GetScene().Make("Cloth");
    // Turned flat and scaled to a hundredth, so that lines lie on the ground and 0.5 in the world
    // is a height of 50 here.
    cloth.transform.SetLocalRotation(Quaternion::Euler(90, 0, 0));
    cloth.transform.SetLocalScale({0.01f, 0.01f, 0.01f});
    auto& paths = cloth.Add<BallPathDisplay>();
    paths.lineTemplate = &cloth.AddChild("Line").Add<UISprite>();
    paths.parent = &cloth;
    paths.AddLine({1, 7, 1}, {1, 7, 2});
    paths.AddLine({0, 7, 0}, {-0.5f, 7, 0});
    UISprite* last = paths.Lines().back().Get();
    EXPECT_EQ(last->Height(), 50);
    EXPECT_LT(Distance(last->GetTransform().Up(), {-1, 0, 0}), 1e-4f);
    paths.Clear();
    EXPECT_FALSE(last->Owner().IsActive());
    paths.AddLine({}, {0, 0, 1});
    // The cleared line is taken up again instead of a new one being made.
    EXPECT_EQ(paths.Lines().front(), last);
}

TEST_F(BallEffectsTest, AnswerWhatHappensOnTheTable) {
    CollisionParticleManager& manager = *CollisionParticleManager::instance();
    table.Frame();
    KoruPhysics::PhysicsBody pocket;
    CollisionEvent event;
    event.collision.body1.body = &ball.body();
    event.collision.body2.body = &pocket;
    const auto playing = [&] {
        size_t count = 0;
        for (const auto& [pattern, pool] : manager.pools)
            count += pool.used.size();
        return count;
    };
    pocket.tag = "TableCollidersRail";
    manager.OnCollision(event, table.starter, false);
    EXPECT_EQ(playing(), 0); // cushions have no answer
    pocket.tag = "Pocket";
    event.collision.collisionPoint = {1.2f, 0, 0.6f};
    // The last argument of OnCollision tells that a replay is shown, and a config that opts out
    // shows nothing then.
    manager.configs[1]->showOnReplay = false;
    manager.OnCollision(event, table.starter, true);
    EXPECT_EQ(playing(), 0);
    manager.OnCollision(event, table.starter, false);
    manager.OnCollision(event, table.starter, false);
    ASSERT_EQ(playing(), 2);
    const Vector3 place = manager.pools[manager.configs[1]].used[0]->GetTransform().Position();
    // The collision point has height 0, yet the effect appears at the table's 7.9 and further out
    // than the hit.
    EXPECT_FLOAT_EQ(place.y, 7.9f);
    EXPECT_GT(place.x, 1.2f);
    // Finished effects leave the used lists by themselves: two still play after 30 frames, none
    // after 90.
    table.Frames(30);
    EXPECT_EQ(playing(), 2);
    table.Frames(60);
    EXPECT_EQ(playing(), 0);
    HitInfo strike; // chalk flies where the tip met the ball, which has rolled on
    strike.internalCue = &ball;
    strike.hitBallParams.cueBallPosition = {-0.6f, 7.9f, 0.1f};
    manager.OnCueFirstContact(strike, table.starter, false);
    EXPECT_EQ(manager.pools[manager.configs[0]].used[0]->GetTransform().Position(),
              strike.hitBallParams.cueBallPosition);
    manager.StopAll();
    manager.NextPickupParticle()->OnPickup(ball, table.starter);
    EXPECT_EQ(playing(), 1);
    manager.StopAll();
    EXPECT_EQ(playing(), 0);
}

// With everything that shines and sounds.
TEST_F(BallEffectsTest, NothingIsAllocatedWhileBallsRoll) {
    for (int i = 0; i < 6; i++)
        table.Lay(PoolBallType::PoolBall1, {});
    for (const Ref<PoolBall>& each : table.balls)
        each->SetParticlesActive(true);
    ball.SetTrailActive(true);
    SnookerSounds& sounds = *table.scene.GetBelow<SnookerSounds>();
    KoruPhysics::PhysicsWorld& world = table.world.world;
    world.onCollision.Add<&SnookerSounds::OnCollision>(sounds);
    const auto roll = [&] {
        table.PutBack(ball, {});
        // A zigzag row in the cue ball's way: the first stands at x = 0.3 and z = 0.03, the second
        // at 0.37 and 0.
        for (int i = 1; i <= 6; i++)
            table.PutBack(*table.balls[i], {0.23f + 0.07f * i, 0, i % 2 * 0.03f});
        table.heard.clear();
        table.Strike(ball, {3, 0, 0.2f});
        sounds.CueHitBall(ball);
        // Counted from here on, so putting balls back and striking may allocate; the 90 steps must
        // not.
        const long before = Allocations();
        for (int frame = 0; frame < 90; frame++) {
            world.Step(1.0f / 60, 1.0f / 60, 0);
            for (const Ref<PoolBall>& each : table.balls)
                each->SetVelocityForEffects(each->body().myMotion.velocity.Magnitude());
            table.Frame();
        }
        return Allocations() - before;
    };
    roll(); // lists find their size
    EXPECT_EQ(roll(), 0);
    // Shows that there was something to hear, as a silent roll would prove nothing about the
    // sounds.
    EXPECT_GT(table.heard.size(), 5);
}

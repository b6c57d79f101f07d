/*
 * Builds a table from a copied template, lays balls on it by hand and switches their effects on
 * directly, with no match being played. PoolStarter has to set up its table first, because Lay
 * takes the config, the looks and the height of each ball from it. The drop into a pocket is a
 * collision event filled in by hand and given to the particle manager. One ball gets a component
 * that moves it in every frame, so that its trail has a path to follow.
 */
#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Camera.h"
#include "pictures/Pictures.h"
#include "play/PoolStarter.h"
#include "play/shots/CollisionEvent.h"
#include "table/BallMarkersOptimal.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/PoolBallEffects.h"
#include "table/PoolBallLooks.h"
#include "table/effects/CollisionParticleManager.h"
#include "table/world/KoruPBody.h"

// What shines around balls, all at once: a cue ball with the cue drawn back and spin chosen, balls that may
// be hit, one that has just dropped, and one that slides away.

namespace {

// Moves its ball by about 0.81 a second, mostly along x. The speed of 2.5 told to the effects is a
// value of its own and does not follow from that movement.
class RollingBall : public Component {
    void OnFrame(float seconds) override {
        GetTransform().SetPosition(GetTransform().Position() + Vector3{0.8f, 0, -0.15f} * seconds);
        Get<PoolBall>()->SetVelocityForEffects(2.5f);
    }
};

// Needs a table selected by InitTable. The y of the place is ignored: the table's own ball height
// replaces it.
PoolBall& Lay(PoolStarter& starter, PoolBallType type, Vector3 place) {
    PoolBall& ball = starter.CreateBall(*starter.selectedTableConfig);
    ball.Init(type, nullptr);
    ball.SetMaterial(starter.BallLooksOn(*starter.selectedTableConfig).GetMaterialForBallType(type)->material,
                     false);
    place.y = starter.selectedTableConfig->ballY();
    ball.GetTransform().SetPosition(place);
    // The body has a position of its own, so it gets the same place as the transform.
    ball.body().currentTransform.position = place;
    return ball;
}

void Show(Scene& scene) {
    auto& starter = *Copy(*SceneTemplates::Find("table/Tables")).Get<PoolStarter>();
    starter.InitTable(0);
    SceneObject& camera = scene.Make("Camera");
    camera.Add<Camera>();
    camera.transform.SetPose({0.35f, 8.25f, 0}, Quaternion::Euler(26, 90, 0));

    PoolBall& white = Lay(starter, PoolBallType::CueBall, {0.75f, 0, 0.05f});
    white.SetEffectsIntensity(0.9f, true);
    white.effects->SetSpin(10, {1, 0.5f, 0.3f});
    PoolBall& three = Lay(starter, PoolBallType::PoolBall3, {1.05f, 0, -0.12f});
    PoolBall& six = Lay(starter, PoolBallType::PoolBall6, {0.95f, 0, 0.3f});
    Copy(*SceneTemplates::Find("table/BallMarkers"))
        .Get<BallMarkersOptimal>()
        ->ShowMarkers({&three, &six}, {1, 0.77f, 0.36f, 1}, true);

    PoolBall& rolling = Lay(starter, PoolBallType::CueBall, {0.72f, 0, -0.33f});
    // RollingBall writes this transform in each frame, so the body's own updating of it is turned
    // off.
    rolling.Get<KoruPBody>()->updateTransform = false;
    rolling.SetParticlesActive(true);
    rolling.SetTrailActive(true);
    rolling.Owner().Add<RollingBall>();

    // Static, so that the pointer put into the event stays valid after Show returns.
    static KoruPhysics::PhysicsBody pocket;
    pocket.tag = "Pocket";
    CollisionEvent pot;
    pot.collision.body1.body = &six.body();
    pot.collision.body2.body = &pocket;
    // This point is 0.35 further along both x and z than where the six was laid; the ball itself
    // is not moved there.
    pot.collision.collisionPoint = {1.3f, 0, 0.65f};
    starter.selectedTableConfig->table->CreateTable(nullptr);
    CollisionParticleManager::instance()->OnCollision(pot, starter, false);
    CollisionParticleManager::instance()->NextPickupParticle()->OnPickup(three, starter);
}

const RegisteredPicture effects("ball-effects", &Show);

} // namespace

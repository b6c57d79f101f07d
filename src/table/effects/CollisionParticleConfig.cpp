/*
 * Plays an effect for a collision, a cue's first contact or a pickup. Each trigger finds a ball
 * and a position and hands them to Show, which clears the last run, dresses the effect and starts
 * it. OnFrame then waits for particles and animation to finish, gives back the borrowed colour and
 * tells the owner. Stop ends a run without that call.
 */
#include "table/effects/CollisionParticleConfig.h"

#include "base/Vector3Ex.h"
#include "cues/ChalkDefinitionDB.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

DESCRIBED(CollisionParticleConfig)

void CollisionParticleConfig::Init(Done done) {
    onEndOfEmmision = std::move(done);
    system = GetBelow<ParticleSystem>();
    animator = GetBelow<Animator>();
}

// -- What it answers

CollisionParticleConfig::CollisionType CollisionParticleConfig::TypeOf(const CollisionEvent& event) {
    // Whatever is neither rail, pocket nor lip counts as ball against ball. First contact and
    // pickup are not told from tags and so do not come from here.
    if (event.collision.ContainsTag("TableCollidersRail")) return CollisionType::Cushion;
    if (event.collision.ContainsTag("Pocket")) return CollisionType::Pocket;
    if (event.collision.ContainsTag("TableCollidersLip")) return CollisionType::Lip;
    return CollisionType::Ball;
}

const CollisionParticleConfig::CollisionConfig*
CollisionParticleConfig::ConfigForType(CollisionType type) const {
    // If a type is listed twice, the first entry decides the position.
    const auto found = std::ranges::find(collisionTypes, type, &CollisionConfig::collisionType);
    return found == collisionTypes.end() ? nullptr : &*found;
}

namespace {

// Expects one of the two bodies to be tagged PoolBall, since its position is read without a check.
Vector3 PositionOf(CollisionParticleConfig::FXPosition place, const KoruPhysics::Collision& collision,
                   const BallTable& table) {
    const KoruPhysics::PhysicsBody* ball = collision.CollidingBodyForTag("PoolBall").body;
    switch (place) {
    case CollisionParticleConfig::FXPosition::Ball:
        return ball->currentTransform.position;
    case CollisionParticleConfig::FXPosition::Collision:
        return collision.collisionPoint;
    case CollisionParticleConfig::FXPosition::OtherBody:
        return collision.OtherBody(ball)->currentTransform.position;
    case CollisionParticleConfig::FXPosition::ClosestPocket:
        return table.GetClosestPocket(collision.collisionPoint)->GetTransform().Position();
    }
    return {};
}

} // namespace

void CollisionParticleConfig::OnCollision(const CollisionEvent& event, PoolStarter& starter) {
    // Events that the effect has no entry for leave a running show alone.
    const CollisionConfig* config = ConfigForType(TypeOf(event));
    if (!config) return;
    const KoruPhysics::Collision& collision = event.collision;
    Show(collision.CollidingBodyForTag("PoolBall").body->GetUserData<PoolBall>(), starter,
         PositionOf(config->fxPosition, collision, *starter.selectedTableConfig->table));
}

void CollisionParticleConfig::OnCueFirstContact(const HitInfo& currentHit, PoolStarter& starter) {
    PoolBall* ball = currentHit.cueBall();
    // Where it was struck: its body has rolled on while the cue was seen to come.
    if (ball && IsFirstContact()) Show(ball, starter, currentHit.hitBallParams.cueBallPosition);
}

// Plays without looking at the collision types; the caller decides whether this effect suits a
// pickup.
void CollisionParticleConfig::OnPickup(PoolBall& ball, PoolStarter& starter) {
    Show(&ball, starter, ball.body().currentTransform.position);
}

// -- What it shows

void CollisionParticleConfig::Show(PoolBall* ball, PoolStarter& starter, Vector3 position) {
    // Must come first: it gives back a colour still borrowed from the last run. Otherwise
    // TakeChalkColor would save the chalk's colour as the system's own, and it would stay for
    // good.
    Stop();
    for (BallLookConfig& look : ballConfigs) {
        // Without a ball the likenesses are left as they are, but the rest still plays.
        if (!ball) break;
        // Made at the first show and then used again, with Init changing it to the ball at hand.
        if (!look.poolBallUI) look.poolBallUI = std::make_unique<PoolBallUI>();
        look.poolBallUI->Init(
            ball->myType, starter,
            {.parent = look.parent.Get(), .radius = look.localScale.x, .changeLayer = false});
        PoolBall& shown = *look.poolBallUI->ball();
        shown.GetTransform().SetLocalPosition(look.localPosition);
        shown.GetTransform().SetLocalRotation(Quaternion::Euler(look.localRotation));
        shown.GetTransform().SetLocalScale(look.localScale);
        shown.ballRenderer->SetOn(true);
    }
    const Camera* camera = starter.ui ? starter.ui->perspectiveCamera.Get() : nullptr;
    for (const LookAtDirectionConfig& look : lookAtDirectionConfig)
        if (camera && look.transform) look.transform->transform.LookAt(camera->GetTransform().Position());
    if (!propertyMappingConfig.empty()) TakeChalkColor(starter);
    // Whatever height the trigger gave, the effect stands at the height of ball centres. Playing
    // comes last, so that the first particles already have the chalk's colour.
    Play(Vector3Ex::OnGround(position, starter.selectedTableConfig->ballY()));
}

void CollisionParticleConfig::TakeChalkColor(PoolStarter& starter) {
    const PoolGameType* game = starter.match ? starter.match->gameType.Get() : nullptr;
    // The chalk is read only once the player is known to have one; otherwise the system keeps its
    // own colour.
    if (!system || !game || !game->GetActivePlayerHasChalk()) return;
    colorBefore = system->startColor;
    system->startColor = ChalkDefinitionDB::instance()->ColorForRarity(game->GetActivePlayerChalk()->rarity);
}

void CollisionParticleConfig::Play(Vector3 position) {
    GetTransform().SetPosition(position);
    if (system) system->Play();
    if (animator) animator->SetTrigger("Play");
    isRunning = true;
}

bool CollisionParticleConfig::IsPlaying() const {
    // A looping system would never finish, so it does not hold up the end. With both particles and
    // animation, the longer of the two decides.
    return (system && !system->isLooping && system->IsAlive()) ||
           (animator && animator->StateName() != "ExitState");
}

void CollisionParticleConfig::OnFrame(float) {
    if (!isRunning || IsPlaying()) return;
    // Cleared before the callback, so the end is told once and a new Play started from within the
    // callback is not undone.
    isRunning = false;
    UpdateVisualEnd();
    if (onEndOfEmmision) onEndOfEmmision(*this);
}

void CollisionParticleConfig::Stop() {
    isRunning = false;
    if (system) {
        system->Stop();
        system->Clear();
    }
    // Takes the animator back to its beginning, so that the next trigger does not start from the
    // middle of the last run.
    if (animator) animator->Rebind();
    UpdateVisualEnd();
}

void CollisionParticleConfig::UpdateVisualEnd() {
    // Does nothing when no colour was borrowed, so both Stop and a natural end may call it.
    if (colorBefore && system) system->startColor = *colorBefore;
    colorBefore.reset();
}

#include "match/actions/RecordedCollisions.h"

#include "base/Vector3Ex.h"
#include "match/actions/PocketContact.h"
#include "match/actions/SpecialBalls.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/BallTable.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/world/KoruPWorld.h"

#include <algorithm>

using KoruPhysics::Collision;
using Vector3Ex::HorizontalDistance;
using Vector3Ex::OnGround;

void RecordedCollisions::Begin(PoolMatch& shownMatch, HitInfo& currentHit,
                               TableSituationPreviewCreator& previewCreator) {
    End();
    match = &shownMatch;
    hit = &currentHit;
    preview = &previewCreator;
    world = shownMatch.ui->world;
    world->world.onCollision.Add<&RecordedCollisions::OnCollision>(*this);
    world->world.onCollisionGroup.Add<&RecordedCollisions::OnCollisionGroup>(*this);
}

void RecordedCollisions::End() {
    if (!world) return;
    world->world.onCollision.Remove<&RecordedCollisions::OnCollision>(*this);
    world->world.onCollisionGroup.Remove<&RecordedCollisions::OnCollisionGroup>(*this);
    world = nullptr;
}

void RecordedCollisions::OnCollision(Collision& collision) {
    auto *ball1 = collision.body1.body->GetUserData<PoolBall>(),
         *ball2 = collision.body2.body->GetUserData<PoolBall>();
    if (const PocketContact pot = PocketContact::Of(collision)) {
        collision.isCanceled = true;
        PoolBall* ball = ball1 ? ball1 : ball2;
        return ball && pot.body->isDynamic() ? OnPot(collision, pot, *ball) : pot.body->Stop();
    }
    if (!ball1 && !ball2) return;

    collision.ResolveCollision();
    for (const KoruPhysics::CollidingBody* side : {&collision.body1, &collision.body2})
        StoreKeyFrame(*side, side->motionResolution, collision.currentWorldTimeOfImpact);
    if (ball1 && ball2) {
        CollisionEvent& event = hit->BallHitBall(*ball1, *ball2, collision);
        Note(event, collision);
        if (!hasSpecialBalls) return;
        SpecialBalls::TryFrozen(collision, event.frozenRemoved);
        SpecialBalls::TryBomb(*match, collision);
        return;
    }
    KoruPhysics::PhysicsBody* other = ball1 ? collision.body2.body : collision.body1.body;
    if (other->isDynamic()) return;
    CollisionEvent& event = hit->BallHitSide(ball1 ? *ball1 : *ball2, *other);
    Note(event, collision);
    event.isEscape = IsEscape(collision);
}

void RecordedCollisions::OnCollisionGroup(KoruPhysics::KoruBetterList<Collision>& group) {
    for (const Collision& collision : group)
        for (const KoruPhysics::CollidingBody* side : {&collision.body1, &collision.body2})
            StoreKeyFrame(*side, side->motionBeforeCollision, collision.currentWorldTimeOfImpact);
}

void RecordedCollisions::StoreKeyFrame(const KoruPhysics::CollidingBody& side,
                                       const KoruPhysics::MotionParams& motion, float time) {
    if (BallMotion* track = preview->GetBallMotion(side.body->GetUserData<PoolBall>()))
        track->AddCurrentState(time, match->starter->selectedTableConfig->ballY(), side.transformAtCollision,
                               motion, true);
}

void RecordedCollisions::Note(CollisionEvent& event, const Collision& collision) {
    event.collision = collision;
    event.time = collision.currentWorldTimeOfImpact;
    // In the order of happening, so that playback keeps it, whatever a rounding does at the end of a window.
    if (event.index > 0)
        event.time = MathEx::Max(event.time, hit->events[static_cast<size_t>(event.index) - 1]->time);
}

// -- Pots

void RecordedCollisions::OnPot(const Collision& collision, const PocketContact& pot, PoolBall& ball) {
    CollisionEvent& event = hit->BallPotted(ball, *pot.pocket);
    Note(event, collision);
    KoruPhysics::PhysicsBody& body = *pot.body;
    const KoruPhysics::CollidingBody& side = collision.CollidingBodyForBody(&body);
    body.currentTransform.position = side.transformAtCollision.position;
    body.myMotion.velocity =
        pot.direction * MathEx::Max(match->starter->minPocketVelocity, body.myMotion.velocity.Magnitude());
    match->world->RemovePhysicsBody(&body);
    match->pocketWorld->AddPhysicsBody(&body);
    event.isFoul = IsFoulSoFar();

    BallMotion* motion = preview->GetBallMotion(&ball);
    if (motion) LetFall(ball, *motion, event.time);
    match->RemoveFallingBody(body);
    body.Stop();
    ball.MoveOutOfGame(*match, true); // playback hides it at the end of its fall
    if (!motion) return;
    BallMotion::BallState last = motion->lastState();
    last.isVisible = false;
    motion->SetLastState(last);
}

void RecordedCollisions::LetFall(PoolBall& ball, BallMotion& motion, float time) {
    constexpr float step = 1.0f / 30, longest = 2; // seconds
    PocketPutManager& pockets = *match->starter->pocketManager;
    Transform& object = ball.GetTransform();
    const Vector3 shown = object.Position(); // playback is not there yet
    object.SetPosition(OnGround(shown, match->starter->selectedTableConfig->ballY()));
    motion.AddCurrentState(time, object.Position().y, true);
    pockets.AddBody({.body = &ball.body(), .bodyObject = &ball.Owner()});
    for (const float end = time + longest; time < end;) {
        match->ui->pocketWorld->KoruUpdate(step);
        pockets.DoUpdate(step);
        time += step;
        if (!pockets.ContainsBody(ball.body())) break;
        motion.AddCurrentState(time, object.Position().y,
                               {pockets.PlaceShown(ball.body()), ball.body().currentTransform.rotation},
                               ball.body().myMotion, true);
    }
    object.SetPosition(shown);
}

bool RecordedCollisions::IsFoulSoFar() const {
    const auto& rules = match->gameType->foulRules;
    bool isFoul = false;
    if (rules)
        for (const auto& rule : *rules) // all are asked: some take note of what they see
            isFoul |= rule->isApplicableToHitInProgress() && rule->IsFoul(*hit);
    return isFoul;
}

// -- A ball that rattles in the jaws and comes out again

bool RecordedCollisions::IsEscape(const Collision& collision) const {
    const bool isLip = collision.ContainsTag(PoolGameType::LipTag);
    if (!isLip && !collision.ContainsTag(PoolGameType::CushionsTag)) return false;
    const KoruPhysics::CollidingBody& side = collision.CollidingBodyForTag(PoolGameType::PoolBallTag);
    const auto* ball = side.body->GetUserData<PoolBall>();
    if (!ball || ball == match->getBallByIndex(hit->hitBallParams.aimingBall)) return false;

    constexpr float jaws = 0.15f; // metres of rail that belong to a pocket
    const PocketDefinition* pocket =
        match->starter->selectedTableConfig->table->GetClosestPocket(collision.collisionPoint);
    if (!pocket) return false;
    const Transform& place = pocket->GetTransform();
    if (!isLip && HorizontalDistance(place.Position(), collision.collisionPoint) >= jaws) return false;
    const Vector3 before = OnGround(side.motionBeforeCollision.velocity);
    const Vector3 after = OnGround(side.motionResolution.velocity);
    return Dot(place.Forward(), before) <= 0 && Dot(place.Forward(), after) > 0;
}

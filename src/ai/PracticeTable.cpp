#include "ai/PracticeTable.h"

#include "base/Vector3Ex.h"
#include "match/actions/PocketContact.h"
#include "play/HitInfo.h"
#include "play/PoolGameType.h"
#include "table/PoolBall.h"

using KoruPhysics::Collision;
using KoruPhysics::PhysicsBody;

PracticeTable::PracticeTable(float stepSeconds, double secondsPerFrame)
    : budget(secondsPerFrame), step(stepSeconds) {
    copy.world.onCollision.Add<&PracticeTable::OnCollision>(*this);
}

PhysicsBody* PracticeTable::BodyOf(const PoolBall& ball) const { return copy.CopyOf(&ball.body()); }

void PracticeTable::Strike(const PoolBall& ball, Vector3 place, const KoruPhysics::MotionParams& motion,
                           HitInfo& book) {
    copy.Restore();
    PhysicsBody& body = *BodyOf(ball);
    body.currentTransform.position = Vector3Ex::OnGround(place, body.currentTransform.position.y);
    body.ApplyForce(motion);
    hit = &book;
    hit->Clear();
    time = 0;
}

bool PracticeTable::Roll() {
    constexpr float subStep = 1.0f / 60, longest = 20; // seconds
    do {
        copy.world.Step(step, subStep, time);
        time += step;
        if (!IsAnyBallMoving() || time >= longest) return false;
    } while (!budget.IsSpent());
    return true;
}

bool PracticeTable::IsAnyBallMoving() const {
    for (const PhysicsBody* body : copy.world.physicsBodies())
        if (body->isDynamic() && body->myMotion.velocity != Vector3{}) return true;
    return false;
}

void PracticeTable::OnCollision(Collision& collision) {
    const auto note = [&](CollisionEvent& event) {
        event.collision = collision;
        event.time = collision.currentWorldTimeOfImpact;
    };
    if (const PocketContact pot = PocketContact::Of(collision)) {
        collision.isCanceled = true;
        pot.body->Stop();
        if (!pot.body->isDynamic()) return;
        copy.world.RemovePhysicsBody(pot.body);
        return note(hit->BallPotted(*pot.body->GetUserData<PoolBall>(), *pot.pocket));
    }
    auto *ball1 = collision.collidingBody1()->GetUserData<PoolBall>(),
         *ball2 = collision.collidingBody2()->GetUserData<PoolBall>();
    if (ball1 && ball2) return note(hit->BallHitBall(*ball1, *ball2, collision));
    const bool isCushion =
        collision.ContainsTag(PoolGameType::LipTag) || collision.ContainsTag(PoolGameType::CushionsTag);
    PoolBall* ball = ball1 ? ball1 : ball2;
    if (!ball || !isCushion) return;
    collision.ResolveCollision(); // the book tells how the ball comes off
    note(hit->BallHitSide(*ball, ball1 ? *collision.collidingBody2() : *collision.collidingBody1()));
}

/*
 * Tries one strike at a time on a private copy of the physics world, spread over as many frames as
 * the budget asks for. CopyFrom has to come first, then Strike, then Roll again and again until it
 * returns false. Collisions go meanwhile into the book handed to Strike, which is kept by pointer
 * and must outlive the rolling.
 */
#include "ai/PracticeTable.h"

#include "base/Vector3Ex.h"
#include "play/shots/HitInfo.h"
#include "play/shots/ShotWriter.h"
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
        // Rest is tested before the budget, so a strike that ends in the last step of a frame
        // returns false at once.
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
    const CollisionEvent* event = ShotWriter{}.Write(*hit, collision);
    if (!event || !event->pot) return;
    PhysicsBody* potted = collision.OtherBody(event->pot);
    potted->Stop();
    // Once out of the world, a potted ball no longer counts in IsAnyBallMoving.
    copy.world.RemovePhysicsBody(potted);
}

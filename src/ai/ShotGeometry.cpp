/*
 * Answers questions about the way of a ball by walking through the events that the book of a shot
 * holds for it. Directions come either from the velocities before and after a contact or from the
 * line between two successive contact points, laid flat on the ground. The functions keep nothing
 * between calls; thresholds and table size are handed in.
 */
#include "ai/ShotGeometry.h"

#include "base/Vector3Ex.h"
#include "play/PoolGameType.h"
#include "table/PoolBall.h"

#include <algorithm>

using KoruPhysics::CollidingBody;
using Type = CollisionEvent::Type;
using Vector3Ex::OnGround;

// The ball must be part of the event: if it is not the first body, the second is returned
// unchecked.
const CollidingBody& ShotGeometry::SideOf(const PoolBall& ball, const CollisionEvent& event) {
    const CollidingBody& first = event.collision.body1;
    return first.body->GetUserData<PoolBall>() == &ball ? first : event.collision.body2;
}

float ShotGeometry::Reflection(const CollisionEvent& cushion) {
    const CollidingBody& ball = cushion.collision.CollidingBodyForTag(PoolGameType::PoolBallTag);
    // The incoming velocity is turned round, so a ball that meets the cushion at 45 degrees and
    // leaves like a mirror image gives 90.
    return AngleBetween(-ball.motionBeforeCollision.velocity, ball.motionResolution.velocity);
}

namespace {

Vector3 Way(const CollisionEvent& from, const CollisionEvent& to) {
    return OnGround(to.collision.collisionPoint - from.collision.collisionPoint);
}

// A ball that jaws throw across the table was not banked.
bool IsRail(const CollisionEvent& event) {
    return event.type == Type::BallHitSide && event.staticBody->tag != PoolGameType::LipTag;
}

} // namespace

bool ShotGeometry::IsBankShotSpecificBall(HitInfo& hit, const PoolBall& ball, Vector3 tableInnerSize,
                                          float lengthThreshold, float angleThreshold) {
    // The table size counts from the middle to the edge, hence the 2. With 1.25 as its largest
    // side and a threshold of 0.5, the ball must run farther than 1.25.
    const float shortest =
        2 * MathEx::Max(tableInnerSize.x, tableInnerSize.z, tableInnerSize.y) * lengthThreshold;
    const HitInfo::Events& events = hit.GetEventsInvolvingBall(&ball, false);
    // The last event has no successor to measure a way to, so it cannot be the bank.
    for (size_t i = 0; i + 1 < events.size(); i++)
        if (IsRail(*events[i]) && Reflection(*events[i]) < angleThreshold &&
            Way(*events[i], *events[i + 1]).Magnitude() > shortest)
            return true;
    return false;
}

bool ShotGeometry::IsOffBankShotSpecificBall(HitInfo& hit, const PoolBall& ball, float angleThreshold) {
    const PoolBall* cueBall = hit.cueBall();
    const CollisionEvent* contact = hit.GetFirstEventOfTypeInvolvingBall(Type::BallHitBall, cueBall);
    // Until the cue ball meets a ball nothing else rolls, so a cushion as the first event of the
    // shot is the cue ball's.
    return contact && contact->GetOtherBall(cueBall) == &ball &&
           hit.events.front()->type == Type::BallHitSide &&
           Reflection(*hit.events.front()) <= angleThreshold &&
           hit.GetFirstEventOfTypeInvolvingBall(Type::BallPotted, &ball);
}

bool ShotGeometry::IsCannonSpecificBall(HitInfo& hit, const PoolBall& ball) {
    return std::ranges::any_of(hit.GetEventsOfTypeInvolvingBall(Type::BallHitBall, &ball, false),
                               [&](const CollisionEvent* event) {
                                   const auto speed = [&](const PoolBall& side) {
                                       return SideOf(side, *event).motionBeforeCollision.velocity.Magnitude();
                                   };
                                   // At equal speed the ball still counts as the one that was
                                   // pushed.
                                   return speed(ball) <= speed(*event->GetOtherBall(&ball));
                               });
}

bool ShotGeometry::isTotalTrajectoryAngleOverThreshold(HitInfo& hit, const PoolBall& ball,
                                                       float totalAngleThreshold) {
    const HitInfo::Events& events = hit.GetEventsInvolvingBall(&ball, true);
    float total = 0;
    for (size_t i = 1; i + 1 < events.size(); i++) {
        const KoruPhysics::PhysicsBody* cushion = events[i]->staticBody;
        // A jaw is skipped only as a turning point. It still ends the way from the rail before it,
        // so the turn at that rail is measured up to the jaw.
        if (cushion && cushion->tag == PoolGameType::LipTag) continue;
        const Vector3 before = Way(*events[i - 1], *events[i]), after = Way(*events[i], *events[i + 1]);
        // Two contacts at the same spot give a way without direction, and no angle can be taken
        // from it.
        if (before != Vector3{} && after != Vector3{}) total += AngleBetween(before, after);
    }
    return total > totalAngleThreshold;
}

/*
 * Frames a shot around its first collision, with facts taken from the shot's HitInfo. Init gathers
 * the two balls, the time and places of contact and the pocket ahead. The other methods read these
 * without checks, so they need an Init that returned true. From then on the time scale and the
 * view follow from symTime.
 */
#include "cameras/FollowBallTillHit.h"

#include "base/Vector3Ex.h"
#include "cameras/SlowMotionFacts.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

using namespace SlowMotionFacts;
using Vector3Ex::OnGround;

bool FollowBallTillHit::InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo,
                                            const PoolBall& struckBall, const TableConfig& table,
                                            Vector3 shotDirection) {
    settings = &used;
    const CollisionEvent* first = FirstHit(hitInfo);
    // Null if nothing is hit or the first event does not involve the struck ball; there is then no
    // shot to frame.
    trackedBall = first && first->IsInvolvingBall(&struckBall) ? first->GetOtherBall(&struckBall) : nullptr;
    if (!trackedBall) return false;
    cueBall = &struckBall;
    forward = shotDirection;
    const KoruPhysics::CollidingBody& object = BodyOf(*first, *trackedBall);
    objectPositionAtCollision = object.transformAtCollision.position;
    hitBallPositionAtCollision = BodyOf(*first, struckBall).transformAtCollision.position;
    pocketDefinition = PocketAhead(table, objectPositionAtCollision, object.motionResolution.velocity,
                                   settings->ballRadiusesCloseToPocket);
    collisionTime = first->time;
    startTime = 0;
    endTime = collisionTime + settings->durationAfterHit;
    pottedEvent = hitInfo.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, trackedBall);
    if (pottedEvent) positionAtPot = BodyOf(*pottedEvent, *trackedBall).transformAtCollision.position;
    // False without a pocket ahead, because Update reads its position unchecked.
    return pocketDefinition;
}

float FollowBallTillHit::GetDesiredTimeScale(float symTime) const {
    const Settings& s = *settings;
    // The change of speed either ends at the collision or begins there. With collisionTime 2 and a
    // transition of 0.5, the continuous case is halfway at symTime 1, the other at 2.25.
    const float part =
        s.useContinuousTransition
            ? InverseLerp(startTime, collisionTime, symTime)
            : InverseLerp(collisionTime, collisionTime + s.timeScaleTransitionDuration, symTime);
    return Lerp(s.timeScale, s.timeScaleAfterHit, part);
}

Vector3 FollowBallTillHit::ObjectPosition(float symTime) const {
    const bool isPotted = pottedEvent && symTime >= pottedEvent->time;
    return isPotted ? positionAtPot : manager->positionAt(trackedBall, symTime);
}

DramaticShotCameraBase::CameraSettings FollowBallTillHit::Update(const UpdateParams& up) {
    const float ballY = manager->tableConfig->ballY(), part = InverseLerp(0, collisionTime, up.symTime);
    const Vector3 fromPocket =
        OnGround(objectPositionAtCollision - pocketDefinition->GetTransform().Position()).Normalized();
    // A directionOffset of 0 points from the pocket to the object ball, 1 back against the shot.
    // Both offsets below are turned to this axis.
    const Vector3 axis =
        OnGround(Lerp(fromPocket, -forward, settings->directionOffset.Lerp(part))).Normalized();
    Vector3 base = hitBallPositionAtCollision, look;
    if (up.symTime < collisionTime) {
        base = manager->positionAt(cueBall, up.symTime);
        // Keeps the balls' offset at contact, so the point looked at travels with the cue ball and
        // reaches the object ball's place as they meet.
        look = base + objectPositionAtCollision - hitBallPositionAtCollision;
    } else {
        look = Lerp(base, ObjectPosition(up.symTime), settings->useObjectPosition);
    }
    const auto at = [&](Vector3 point, const Vector3Range& offset) {
        return OnGround(point, ballY) + Vector3Ex::RotateBasedOnFwd(axis, offset.Lerp(part));
    };
    return View(at(base, settings->positionOffsetRange), at(look, settings->lookOffsetRange), settings->fov,
                settings->moveSpeed);
}

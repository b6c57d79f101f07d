/*
 * Picks the first hit and the ball to watch out of a shot's events, then answers where that ball
 * is at a given time. PositionAt relies on what Find has stored, so it needs a Find that returned
 * true.
 */
#include "cameras/shots/FollowedBall.h"

#include "cameras/shots/SlowMotionFacts.h"

using SlowMotionFacts::BodyOf;

bool FollowedBall::Find(const HitInfo& hitInfo, const PoolBall& struck, bool isStruckFollowed) {
    const CollisionEvent* hit = SlowMotionFacts::FirstHit(hitInfo);
    if (!hit || !hit->IsInvolvingBall(&struck)) return false;
    struckBall = &struck;
    ball = isStruckFollowed ? &struck : hit->GetOtherBall(&struck);
    if (!ball) return false;
    const KoruPhysics::CollidingBody& body = BodyOf(*hit, *ball);
    hitTime = hit->time;
    hitPosition = body.transformAtCollision.position;
    wayAfterHit = body.motionResolution.velocity;
    struckBallHitPosition = BodyOf(*hit, struck).transformAtCollision.position;
    pot = hitInfo.GetFirstEventOfTypeInvolvingBall(CollisionEvent::Type::BallPotted, ball);
    if (pot) potPosition = BodyOf(*pot, *ball).transformAtCollision.position;
    return true;
}

Vector3 FollowedBall::PositionAt(const DramaticShotCameraManager& shot, float time, float potPart) const {
    // The pot is checked first, and its whole time is scaled: a pot at 3 seconds with a part of
    // 0.9 counts from 2.7 on.
    if (pot && time >= potPart * pot->time) return potPosition;
    if (time >= hitTime) return shot.positionAt(ball, time);
    // The fixed gap between the two places at the hit is added, so this way ends at hitPosition
    // just as the struck ball arrives.
    return shot.positionAt(struckBall, time) + hitPosition - struckBallHitPosition;
}

/*
 * Places the camera behind the cue ball and turns it along the shot. Each request for position or
 * rotation works out the stand afresh, a point on the cloth and a heading, from the ball, the aim
 * and a sphere cast, and lays its offsets off from there. Negative yOffset brings in what the cast
 * meets, positive yOffset draws the stand to the middle of the table.
 */
#include "cameras/aiming/FreeViewSnookerCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/aiming/AimedView.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/AimedWay.h"
#include "table/PoolBall.h"

using Vector3Ex::OnGround;

void FreeViewSnookerCamera::Start(Camera& cam, AimedView* controller, bool instant) {
    SnookerCameraBehaviour::Start(cam, controller, instant);
    yOffset = 0;
}

FreeViewSnookerCamera::Stand FreeViewSnookerCamera::FindStand() const {
    const PoolPlayerBase& player = *playerController->player;
    const float ballY = player.match->starter->selectedTableConfig->ballY();
    const Vector3 ball = OnGround(player.match->cueBall->body().currentTransform.position, ballY);
    const float aim = playerController->cameraAimAngle();
    float heading = aim;
    Vector3 target = ball;
    const KoruPhysics::Collision hit = SphereCastCueBall(player);
    if (hit.isColliding) {
        if (hit.collidingBody2()->tag == PoolGameType::PoolBallTag) {
            heading = AngleForAim(OnGround(hit.collisionPoint - hit.collidingBody1PositionAtCollision()));
            const float difference = std::fabs(DeltaAngle(aim, heading));
            // The share is the permitted turn over the full one: 10 of 40 degrees goes a quarter
            // of the way. The test also keeps the divisor away from zero.
            if (difference > 1) heading = LerpAngle(aim, heading, maxAngleChange / difference);
        }
        const Vector3 way = OnGround(hit.collisionPoint - ball);
        // With maxMagnitude 0.5 and a maximum of 0.8, a hit 2 away moves the target by 0.8, not 1.
        target += way.Normalized() * std::min(way.Magnitude() * maxMagnitude, cameraDistanceRange.max);
    }
    const float lowered = Clamp01(-yOffset), withBall = Lerp(ballInfluence, 0, yOffset);
    const float turned = aimInfluence * LerpAngle(aim, heading, yOffsetFactorAngle * -yOffset);
    return {OnGround(Lerp(ball, target, lowered) * withBall, ballY),
            Quaternion::AngleAxis(-turned, Axis::up)};
}

Vector3 FreeViewSnookerCamera::PositionAt(const Stand& stand) const {
    const Vector3 offset = cameraDisplace + cameraDisplaceDelta.LerpZeroCenter(yOffset, {});
    // The offset counts z backwards, the stand counts it ahead.
    return stand.Point({offset.x, offset.y, -offset.z});
}

Vector3 FreeViewSnookerCamera::DesiredPosition() { return PositionAt(FindStand()); }

Quaternion FreeViewSnookerCamera::DesiredRotation() {
    const Stand stand = FindStand();
    const Vector3 seen = stand.Point(viewDisplace + viewDisplaceDelta.LerpZeroCenter(yOffset, {}));
    return Quaternion::LookRotation(seen - PositionAt(stand));
}

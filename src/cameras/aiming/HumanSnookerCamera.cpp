/*
 * Works out where a player's eyes are and what they look at, from the aim, the height in yOffset
 * and what the shot meets. ParamsForHeight casts the cue ball along the aim and finds the anchor
 * points, DesiredParams adds the shift for looking around, and position and rotation lay their
 * offsets off from these. Below zero the anchors go from the ball towards the hit and the far
 * rail, above zero towards the player's place at the rail. Nothing is cached between calls, so
 * both answers follow the state of the moment.
 */
#include "cameras/aiming/HumanSnookerCamera.h"

#include "base/Vector3Ex.h"
#include "cameras/aiming/AimedView.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/AimedWay.h"
#include "table/PoolBall.h"

#include <cmath>

using Vector3Ex::OnGround;

const BallTable& HumanSnookerCamera::table() const {
    return *playerController->player->match->starter->selectedTableConfig->table;
}

void HumanSnookerCamera::Start(Camera& cam, AimedView* controller, bool instant) {
    SnookerCameraBehaviour::Start(cam, controller, instant);
    yOffset = 0;
}

void HumanSnookerCamera::Update() {
    // The base eases towards the fov field, so the field holds the value for this height during
    // the call. It is put back afterwards, or the next frame would blend from an already blended
    // angle.
    const float standard = std::exchange(fov, FovForHeight());
    SnookerCameraBehaviour::Update();
    fov = standard;
}

float HumanSnookerCamera::FovForHeight() const {
    // With fov 50 and fovRange.min 40, a yOffset of -0.5 gives 45.
    return useDifferentFov ? Lerp(fov, yOffset < 0 ? fovRange.min : fovRange.max, std::fabs(yOffset)) : fov;
}

// -- Where it stands

BallTable::CollisionPoint HumanSnookerCamera::FindCollisionPointWithPlayer(Vector3 cueBallPos) const {
    constexpr float roundedCorners = 0.9f;
    // The line runs from the ball against the aim, to the side of the table where the player
    // stands.
    return table().FindInnerCollisionPointWithPlayer(
        cueBallPos, -AimDirection(playerController->cameraAimAngle()), roundedCorners);
}

HumanSnookerCamera::PosRotParams HumanSnookerCamera::DesiredParams() const {
    PosRotParams p = ParamsForHeight();
    if (canLookSpin && playerController->isControllingLookSpin())
        p.pos += y2OffsetRange.LerpZeroCenter(Clamp(y2Offset, -1.0f, 1.0f), {});
    return p;
}

HumanSnookerCamera::PosRotParams HumanSnookerCamera::ParamsForHeight() const {
    const PoolPlayerBase& player = *playerController->player;
    const float ballY = player.match->starter->selectedTableConfig->ballY();
    const Vector3 ball = OnGround(player.match->cueBall->body().currentTransform.position, ballY);
    const float aim = playerController->cameraAimAngle();
    const BallTable::CollisionPoint stand = FindCollisionPointWithPlayer(ball);

    PosRotParams p;
    p.realObjectPos = OnGround(stand.position, ballY);
    Vector3 object = p.realObjectPos, farRail = ball;
    float heading = aim, firstHit = 0, firstRail = 0;
    // One pass finds two nearest hits, since their order is not relied on: the first thing that is
    // not a ball for the far rail, and the first of any kind for the object. Zero in firstRail and
    // firstHit means none so far.
    for (const KoruPhysics::Collision& hit : SphereCastAll(player)) {
        // The sweep starts at the cue ball, which must not count as its own obstacle.
        if (hit.ContainsBody(&player.match->cueBall->body())) continue;
        const bool isBall = hit.collidingBody2()->tag == PoolGameType::PoolBallTag;
        if (!isBall && (firstRail == 0 || hit.timeOfImpact < firstRail)) {
            firstRail = hit.timeOfImpact;
            farRail = OnGround(hit.collisionPoint, ballY);
        }
        if (firstHit != 0 && hit.timeOfImpact >= firstHit) continue;
        firstHit = hit.timeOfImpact;
        const Vector3 ghost = hit.collidingBody1PositionAtCollision(),
                      way = OnGround(hit.collisionPoint - ball);
        // Measured to the cue ball's centre at the moment of contact. Beyond the aim line's length
        // the heading stays on the aim, so the camera does not turn towards a path the player is
        // not shown.
        p.isTooFar = Vector3Ex::HorizontalDistance(ghost, ball) > player.GetMaxLineLength();
        heading = isBall && !p.isTooFar ? AngleForAim(OnGround(hit.collisionPoint - ghost)) : aim;
        p.realObjectPos = hit.collisionPoint;
        object = ball + way.Normalized() * std::min(way.Magnitude() * maxMagnitude, cameraDistanceRange.max);
    }
    const float difference = std::fabs(DeltaAngle(aim, heading));
    // A maxAngleChange of 10 against a difference of 40 degrees turns a quarter of the way; a
    // difference of 5 is taken whole because of the clamp.
    if (difference > 1) heading = LerpAngle(aim, heading, Clamp01(maxAngleChange / difference));

    p.aimAngle = aimInfluence * LerpAngle(aim, heading, yOffsetFactorAngle * -yOffset);
    const Vector3 ahead = AimDirection(p.aimAngle);
    p.displaceDirection = ahead;
    // The table's middle is the origin, so scaling by ballInfluence draws the point towards it.
    const auto around = [&](Vector3 to, float n) {
        return OnGround(Lerp(ball, to, n) * ballInfluence, ballY);
    };
    if (yOffset < 0) {
        // When the hit is too far the camera stays with the ball itself, and ballInfluence does
        // not apply.
        p.pos = p.isTooFar ? ball : around(object, Clamp01(-yOffset));
        p.viewPos = around(farRail, Clamp01(-yOffset));
        return p;
    }
    const float raised = Clamp01(yOffset);
    Vector3 place = stand.position, seen = farRail;
    // Keeps the place far enough back when the ball lies near the rail: 0.3 from it with a minimum
    // of 0.8 gives 0.8 behind the ball.
    if (minDistanceFromCue > 0)
        place = ball - ahead * std::max(Vector3Ex::HorizontalDistance(place, ball), minDistanceFromCue);
    if (walkAroundWhenyOffsetPositive) {
        const Vector3 normal = OnGround(stand.normal).Normalized(), size = table().tableSize();
        // The backward offset swings from the aim to the rail's normal as the camera rises. The
        // normal points into the table and size is half of it, so the point looked at moves to the
        // opposite side.
        p.displaceDirection = OnGround(Lerp(ahead, normal, raised)).Normalized();
        seen = stand.position + Vector3{normal.x * 2 * size.x, 0, normal.z * 2 * size.z};
    }
    p.pos = around(place, raised);
    p.viewPos = around(seen, raised);
    return p;
}

Vector3 HumanSnookerCamera::ForHeight(Vector3 standard, const Vector3Range& delta, Vector3 close,
                                      Vector3 afar, bool isTooFar) const {
    // The ends of delta replace the standard offset here and are not added to it. A yOffset of
    // -0.5 lies halfway to the lowest one, 1 is exactly delta.max, and 1.5 lies halfway from there
    // to afar.
    if (yOffset < 0) return Lerp(standard, isTooFar ? close : delta.min, Clamp01(-yOffset));
    return yOffset > 1 ? Lerp(delta.max, afar, Clamp01(yOffset - 1)) : Lerp(standard, delta.max, yOffset);
}

Vector3 HumanSnookerCamera::PositionFor(const PosRotParams& p) const {
    Vector3 afar = cameraDisplace3;
    // From afar, z is a factor and not a length: 1.5 with the anchor 2 from the middle steps back
    // 3.
    afar.z *= OnGround(p.pos).Magnitude();
    const Vector3 offset =
        ForHeight(cameraDisplace, cameraDisplaceDelta, cameraDisplaceClose, afar, p.isTooFar);
    Vector3 place = p.pos + AimDirection(p.aimAngle - 90) * offset.x + Axis::up * offset.y -
                    p.displaceDirection * offset.z;
    // At 10 degrees of cue elevation, with offset.z, the limit and the multiplier all 1, the eye
    // rises by about 0.18. The limit stops a camera far back from climbing on with its distance.
    if (useOffsetAngle)
        place.y += std::tan(playerController->player->lastAngleSpinResult.angleDeg * degreesToRadians) *
                   std::min(offset.z, offsetAngleMaxDistance) * offsetAngleHeightMult;
    return place;
}

Vector3 HumanSnookerCamera::DesiredPosition() { return PositionFor(DesiredParams()); }

// -- Where it looks

Quaternion HumanSnookerCamera::DesiredRotation() {
    const PosRotParams p = DesiredParams();
    // Eye and target come from the same parameters, so the direction fits the position.
    const Vector3 eye = PositionFor(p);
    const Quaternion aside = Quaternion::AngleAxis(angleOffset, Axis::up);
    const Vector3 offset =
        ForHeight(viewDisplace, viewDisplaceDelta, viewDisplaceClose, cameraViewDisplace3, p.isTooFar);
    if (canLookSpin && playerController->isControllingLookSpin()) {
        // Taken at the height of the view point, so that looking around sweeps level over the
        // table.
        const Vector3 object = {p.realObjectPos.x, p.viewPos.y, p.realObjectPos.z};
        const Vector3 further = OnGround(object - eye).Normalized() * offset.z + Axis::up * offset.y;
        return aside * Quaternion::LookRotation(LookingAround(p, eye) + further - eye);
    }
    const Vector3 side = AimDirection(p.aimAngle - 90), ahead = AimDirection(p.aimAngle),
                  size = table().tableSize();
    const Vector3 seen = p.viewPos + side * (offset.x + lookingDisplaceMult.x * size.x * lookingOffset.x) +
                         Axis::up * offset.y +
                         ahead * (offset.z + lookingDisplaceMult.z * size.z * lookingOffset.y);
    return aside * Quaternion::LookRotation(seen - eye);
}

// Along the table from what will be hit, as far as its pockets.
Vector3 HumanSnookerCamera::LookingAround(const PosRotParams& p, Vector3 eye) const {
    const Vector3 object = {p.realObjectPos.x, p.viewPos.y, p.realObjectPos.z};
    const Vector3 ahead = OnGround(object - eye).Normalized(), side = Cross(ahead, Axis::up);
    const auto reach = [&](Vector3 way, float part) {
        // The sign of part picks the end and its size scales the distance: for ends of -0.5 and 2,
        // a part of 0.5 gives 1 and -0.5 gives -0.25.
        const FloatRange ends = table().FindMinMaxIntersectionAlongTheLine(way, object);
        return std::fabs(part) * (part > 0 ? ends.max : ends.min);
    };
    return object + ahead * reach(ahead, Clamp(lookingOffset.y, -1.0f, 1.0f)) -
           side * reach(-side, Clamp(lookingOffset.x, -1.0f, 1.0f));
}

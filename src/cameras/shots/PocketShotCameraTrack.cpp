/*
 * Shows a coming hit from behind a pocket, with a pose that Update computes anew from `state` and
 * sets outright, without easing. Both the place and the look go through Target, which blends from
 * the cue ball to the hit position, with a separate share for the two.
 */
#include "cameras/shots/PocketShotCameraTrack.h"

#include "base/Vector3Ex.h"
#include "engine/render/Camera.h"
#include "table/PoolBall.h"

#include <algorithm>

using Vector3Ex::OnGround;

Vector3 PocketShotCameraTrack::Target(float towardsHit) const {
    // From the hit on, or without a cue ball, the hit position itself is the target.
    const bool isOnItsWay = state.time < state.hitTime && state.cueBall;
    const Vector3 ball = isOnItsWay ? state.cueBall->body().currentTransform.position : state.hitPosition;
    return OnGround(Lerp(ball, state.hitPosition, towardsHit), state.hitPosition.y);
}

Vector3 PocketShotCameraTrack::DesiredPosition() {
    const Vector3 target = Target(offsetScaleHit);
    Vector3 toBall = OnGround(target - state.pocketPosition).Normalized();
    // A target right at the pocket gives no direction; the table's middle at the origin serves
    // instead.
    if (Vector3Ex::IsZero(toBall)) toBall = OnGround(-state.pocketPosition).Normalized();
    return OnGround(state.pocketPosition, target.y) - toBall * distanceFromPocket +
           Axis::up * heightAbovePocket;
}

Quaternion PocketShotCameraTrack::DesiredRotation() {
    const Vector3 position = DesiredPosition(), way = OnGround(Target(offsetScale) - position);
    const Vector3 seen = position + way.Normalized() * std::max(minDistance, way.Magnitude());
    return Quaternion::LookRotation(OnGround(seen, state.hitPosition.y) + ballViewOffset - position);
}

void PocketShotCameraTrack::Update() {
    Camera* moved = camera();
    if (!moved) return;
    moved->GetTransform().SetPose(DesiredPosition(), DesiredRotation());
    moved->view.fieldOfView = fov;
}

/*
 * Eases a camera after the cue ball and, once the plan's time has reached the hit, stands by the
 * collision point while it turns to the object ball. Update asks for the desired place and
 * rotation, which read the same settings, and moves the pose part of the way there.
 */
#include "cameras/shots/FollowBallCamera.h"

#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "table/PoolBall.h"

Vector3 FollowBallCamera::Offset(Vector3 before, Vector3 after) const {
    const Vector3 offset =
        Lerp(before, after, curve(InverseLerp(0, settings.timeToSwitchToObject, settings.time)));
    return Vector3Ex::RotateBasedOnFwd(settings.fwdDirection, offset);
}

Vector3 FollowBallCamera::PlaceOf(const Ref<PoolBall>& ball) const {
    const Vector3 place = ball ? ball->body().currentTransform.position : settings.collisionPoint;
    return Vector3Ex::OnGround(place, settings.ballY);
}

Vector3 FollowBallCamera::DesiredPosition() {
    const Vector3 followed =
        HasHit() ? Vector3Ex::OnGround(settings.collisionPoint, settings.ballY) : PlaceOf(settings.cueBall);
    const auto behind = [](Vector3 offset) { return Vector3{offset.x, offset.y, -offset.z}; };
    return followed + Offset(behind(cameraOffset), behind(cameraOffsetAfterHit));
}

Quaternion FollowBallCamera::DesiredRotation() {
    const Vector3 seen = PlaceOf(HasHit() ? settings.objectBall : settings.cueBall);
    // Aims from the place it wants, not from where the easing has got to.
    return Quaternion::LookRotation(seen + Offset(viewOffset, viewOffsetAfterHit) - DesiredPosition());
}

void FollowBallCamera::Update() {
    Camera* moved = camera();
    if (!moved) return;
    moved->view.isOrthographic = false;
    const float seconds = GameClock::Current().RealDelta();
    // At time 0 the part is 1, so the view jumps; later, a speed of 4 over a frame of 0.02 seconds
    // gives 0.08.
    const auto part = [&](float speed) { return settings.time == 0 ? 1 : seconds * speed; };
    Transform& pose = moved->GetTransform();
    pose.SetPose(Lerp(pose.Position(), DesiredPosition(), part(moveSpeed)),
                 Lerp(pose.Rotation(), DesiredRotation(), part(rotationSpeed)));
    moved->view.fieldOfView = Lerp(moved->view.fieldOfView, fov, part(moveSpeed));
}

/*
 * Carries the view from a noted pose to a place near a pocket and back. Update blends from the
 * noted pose, not the present one, so the result depends on normTime and not on earlier frames.
 */
#include "cameras/shots/PocketShotCameraZoomIn.h"

#include "engine/render/Camera.h"
#include "table/PoolBall.h"

Vector3 PocketShotCameraZoomIn::DesiredPosition() {
    const Vector3 close = state.pocketPosition - state.originalRotation * Axis::forward * distanceFromPocket +
                          Axis::up * heightAbovePocket;
    return Lerp(close, state.originalPosition, offsetFromOriginal);
}

Quaternion PocketShotCameraZoomIn::DesiredRotation() {
    return Quaternion::LookRotation(state.pocketPosition - DesiredPosition());
}

void PocketShotCameraZoomIn::Update() {
    Camera* moved = camera();
    if (!moved) return;
    // A normTime of 0.3 and one of 0.7 both look up the curve at 0.3.
    const float part = instant ? 1 : animationWithTime(PingPong(state.normTime, 0.5f));
    moved->GetTransform().SetPose(Lerp(state.originalPosition, DesiredPosition(), part),
                                  Lerp(state.originalRotation, DesiredRotation(), part));
    moved->view.fieldOfView = fov;
}

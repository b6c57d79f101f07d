/*
 * Brings a camera to the pose that a behaviour computes: subclasses supply DesiredPosition and
 * DesiredRotation, and the base class either places the camera there at once or closes part of the
 * gap each frame. The rotating camera reads its turn and height from cameraController, which must
 * therefore be set before its pose is asked for. The timed cameras advance their clock first and
 * then run the base Update.
 */
#include "cameras/menus/MenuCameraBehaviour.h"

#include "cameras/menus/MenuCameraController.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"

#include <utility>

void MenuCameraBehaviour::Place(Camera& camera) const {
    camera.GetTransform().SetPose(DesiredPosition(), DesiredRotation());
    camera.view.fieldOfView = fov;
    camera.view.isOrthographic = false;
}

void MenuCameraBehaviour::Start(MenuCameraController& startedBy, bool startInstant) {
    // Set before Place, which may need it to compute the pose.
    cameraController = &startedBy;
    if (startInstant && startedBy.controlledCamera) Place(*startedBy.controlledCamera);
}

void MenuCameraBehaviour::Update() {
    Camera* camera = cameraController ? cameraController->controlledCamera.Get() : nullptr;
    if (!camera) return;
    const float seconds = GameClock::Current().RealDelta();
    Transform& pose = camera->GetTransform();
    // Each frame covers a share of what is left: at a moveSpeed of 4, a frame of 0.02 seconds
    // takes 8% of the gap, so the camera slows down as it arrives.
    pose.SetPose(Lerp(pose.Position(), DesiredPosition(), seconds * moveSpeed),
                 Lerp(pose.Rotation(), DesiredRotation(), seconds * rotationSpeed));
    camera->view.fieldOfView = Lerp(camera->view.fieldOfView, fov, seconds * rotationSpeed);
    camera->view.isOrthographic = false;
}

void MenuCameraBehaviour::UpdateCameraTransform(Camera& camera, MenuCameraController& controller) {
    // The other controller is lent for this one call and the previous one put back, so the
    // behaviour still belongs to whoever started it.
    MenuCameraController* previous = std::exchange(cameraController, &controller);
    Place(camera);
    cameraController = previous;
}

void MovingShotMenuCamera::Update() {
    time += GameClock::Current().RealDelta();
    MenuCameraBehaviour::Update();
}

Vector3 MovingShotMenuCamera::DesiredPosition() const {
    // With a duration of 4, a time of 5 gives 3 / 4 = 0.75, on the way back. A duration of zero
    // stays at positionOffset1.
    const float part = duration > 0 ? PingPong(time, duration) / duration : 0;
    return position + OffsetPosition + Lerp(positionOffset1, positionOffset2, part);
}

Quaternion RotatingMenuCamera::Heading() const {
    return Quaternion::AngleAxis(initialAngleDeg + cameraController->horizontalAngle, Axis::up);
}

Vector3 RotatingMenuCamera::Base() const {
    const float raised = cameraController->yOffset;
    return centre + Heading() * Axis::forward * (distanceFromCentre + distanceRange.LerpMinMax(raised)) +
           Axis::up * (height + heightRange.LerpMinMax(raised));
}

// The offset turns with the heading, so it keeps its side as the camera circles. DesiredRotation
// starts from Base without it, so the offset shifts the view and does not turn it.
Vector3 RotatingMenuCamera::DesiredPosition() const { return Base() + Heading() * positionOffset; }

Quaternion RotatingMenuCamera::DesiredRotation() const {
    return Quaternion::AngleAxis(angleOffset, Axis::up) * Quaternion::LookRotation(centre - Base());
}

void RotatingIntroMenuCamera::Start(MenuCameraController& startedBy, bool startInstant) {
    MenuCameraBehaviour::Start(startedBy, startInstant);
    time = 0;
}

void RotatingIntroMenuCamera::Update() {
    time += GameClock::Current().Delta();
    MenuCameraBehaviour::Update();
}

Vector3 RotatingIntroMenuCamera::DesiredPosition() const {
    // The curve is read at the share of the duration that has passed, 0.25 after 2 of 8 seconds,
    // and its value picks the angle from angleRange.
    const float angle = angleRange.Lerp(timeCurve(InverseLerp(0, duration, time)));
    return centre + Quaternion::AngleAxis(angle, Axis::up) * Axis::forward * distanceFromCentre +
           Axis::up * height;
}

/*
 * Holds what the aiming cameras share: matching by type and group, taking over a camera, and
 * easing it each frame towards the pose the subclass asks for. Start must come first, since it
 * stores the controller and camera.
 */
#include "cameras/aiming/SnookerCameraBehaviour.h"

#include "cameras/aiming/AimedView.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"

#include <algorithm>

bool SnookerCameraBehaviour::IsTypeSupported(SnookerCameraType type) const {
    return gameIntervalType == type || std::ranges::count(additionalTypes, type) > 0;
}

// An empty list matches no group.
bool SnookerCameraBehaviour::IsGroupSupported(CameraGroupType group) const {
    return std::ranges::count(supportedGroups, group) > 0;
}

void SnookerCameraBehaviour::Start(Camera& cam, AimedView* controller, bool instant) {
    playerController = controller;
    camera = &cam;
    cam.view.isOrthographic = isOrtographic;
    // Otherwise the camera keeps its pose, and Update glides on from there.
    if (!instant) return;
    cam.GetTransform().SetPose(DesiredPosition(), DesiredRotation());
    cam.view.fieldOfView = fov;
}

void SnookerCameraBehaviour::Update() {
    if (camera) EaseTo(DesiredPosition(), DesiredRotation());
}

void SnookerCameraBehaviour::EaseTo(Vector3 position, Quaternion rotation) {
    const float seconds = GameClock::Current().RealDelta();
    Transform& transform = camera->GetTransform();
    // Each frame covers a share of what remains: speed 4 over 0.02 seconds moves 8 percent.
    transform.SetPose(Lerp(transform.Position(), position, seconds * moveSpeed),
                      Lerp(transform.Rotation(), rotation, seconds * rotationSpeed));
    camera->view.fieldOfView = Lerp(camera->view.fieldOfView, fov, seconds * rotationSpeed);
}

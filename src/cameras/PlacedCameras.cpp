/*
 * Poses objects for staged scenes, each component by its own trigger. FaceCamera turns its owner
 * late in the frame, PromoCameraSetup moves another object when its operation is called, and
 * ScreenshotCameraController places its owner at the start and in every frame.
 */
#include "cameras/PlacedCameras.h"

#include "base/Vector3Ex.h"
#include "engine/core/Operations.h"

DESCRIBED(FaceCamera)
DESCRIBED(PromoCameraSetup)
DESCRIBED(ScreenshotCameraController)

void FaceCamera::OnLateFrame(float) {
    if (!transformToFace) return;
    Vector3 way = transformToFace->transform.Position() - GetTransform().Position();
    if (onGround) way = Vector3Ex::OnGround(way);
    // A zero vector has no direction to look in, so the old rotation stays.
    if (!Vector3Ex::IsZero(way)) GetTransform().SetRotation(Quaternion::LookRotation(way));
}

void PromoCameraSetup::ListOperations(OperationList& list) {
    list.Add("SetTrackedTransform", &PromoCameraSetup::SetTrackedTransform);
}

void PromoCameraSetup::SetTrackedTransform() {
    if (trackedTransform)
        trackedTransform->transform.SetPose(position, Quaternion::LookRotation(lookAtPoint - position));
}

void ScreenshotCameraController::OnFrame(float) {
    if (overridePos) return GetTransform().SetPose(pos, rot);
    const Vector3 ahead = Quaternion::AngleAxis(angle, Axis::up) * Axis::forward,
                  side = Cross(ahead, Axis::up);
    // Place and target share this turned frame, so a new angle circles rotCenter without changing
    // the framing.
    const auto around = [&](Vector3 way) {
        return rotCenter + Axis::up * way.y + ahead * way.z + side * way.x;
    };
    const Vector3 place = around(distance);
    GetTransform().SetPose(place, Quaternion::LookRotation(around(lookAtPointOffset) - place));
}

/*
 * Holds the shared life of the shot cameras, and a still camera that fits the table into view.
 * Start takes the camera over and either cuts to the desired pose or leaves it to be eased; Update
 * then closes part of the gap through Ease. The pose comes from the virtual DesiredPosition and
 * DesiredRotation, so a subclass must have their values ready before it calls the base Start.
 */
#include "cameras/shots/ShotCameraBehaviour.h"

#include "base/Vector3Ex.h"
#include "cameras/ViewFit.h"
#include "cameras/shots/ShotCameraController.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "table/BallTable.h"
#include "table/TableConfig.h"

#include <algorithm>
#include <cmath>

bool ShotCameraBehaviour::IsTypeSupported(SnookerCameraType type) const {
    return gameIntervalType == type || std::ranges::count(additionalTypes, type) > 0;
}

bool ShotCameraBehaviour::IsGroupSupported(CameraGroupType group) const {
    return std::ranges::count(supportedGroups, group) > 0;
}

// Null until a probe or a start has set the controller.
Camera* ShotCameraBehaviour::camera() const { return controller ? controller->camera.Get() : nullptr; }

bool ShotCameraBehaviour::ProbeAppropriate(ShotCameraController& forController) {
    controller = &forController;
    return true;
}

void ShotCameraBehaviour::TakeCamera(ShotCameraController& startedBy) {
    controller = &startedBy;
    isEnded = false;
    secondsShown = 0;
    if (Camera* moved = camera()) moved->view.isOrthographic = isOrtographic;
}

void ShotCameraBehaviour::Start(ShotCameraController& startedBy) {
    Camera* moved = startedBy.camera.Get();
    // Has to be read before TakeCamera, which overwrites isOrthographic. An orthographic view is
    // cut from even when startEasing is set.
    const bool isCut = startEasing <= 0 || (moved && moved->view.isOrthographic);
    TakeCamera(startedBy);
    if (!moved || !isCut) return;
    moved->GetTransform().SetPose(DesiredPosition(), DesiredRotation());
    moved->view.fieldOfView = fov;
}

void ShotCameraBehaviour::Update() { Ease(moveSpeed, rotationSpeed); }

void ShotCameraBehaviour::Ease(float moveRate, float rotationRate) {
    Camera* moved = camera();
    if (!moved) return;
    const float seconds = GameClock::Current().RealDelta();
    secondsShown += seconds;
    // With startEasing at 2, the speed is a quarter after 0.5 seconds and full from 2 seconds on.
    const float part = startEasing > 0 ? seconds * Clamp01(secondsShown / startEasing) : seconds;
    Transform& transform = moved->GetTransform();
    transform.SetPose(Lerp(transform.Position(), DesiredPosition(), part * moveRate),
                      Lerp(transform.Rotation(), DesiredRotation(), part * rotationRate));
    moved->view.fieldOfView = Lerp(moved->view.fieldOfView, fov, part * rotationRate);
}

// Degrees. Along the table or across it: askew it would fill less of the picture, and across it fills most.
static float StraightOver(Vector3 heading) {
    constexpr float mostTurn = 55;
    const float yaw = std::atan2(heading.x, heading.z) * radiansToDegrees;
    const float across = std::fabs(yaw) < 90 ? 0 : 180;
    // The limit favours the views along z: a yaw of 50 gives 0 and 130 gives 180, but 60 gives 90
    // and -70 gives -90.
    return std::fabs(DeltaAngle(across, yaw)) < mostTurn ? across : std::copysign(90.0f, yaw);
}

void StaticShotCamera::Start(ShotCameraController& startedBy) {
    // camera() goes through the controller, so it is set ahead of the base Start.
    controller = &startedBy;
    shownPosition = position;
    shownRotation = Quaternion::LookRotation(lookAtPosition - position);
    // Reads the pose that the camera still has, so it must run before the base Start, which may
    // cut away from it.
    if (keepsSide && camera()) StandWhereTheViewWas(startedBy.table(), *camera());
    ShotCameraBehaviour::Start(startedBy);
}

void StaticShotCamera::StandWhereTheViewWas(const TableConfig& table, const Camera& view) {
    const Transform& pose = view.GetTransform();
    const Vector3 ahead = pose.Forward();
    // From straight above, its upper edge says where ahead is.
    const Vector3 heading = Vector3Ex::OnGround(std::fabs(ahead.y) < 0.99f ? ahead : pose.Up());
    const Vector3 size = table.table->innerTableSize();
    // The turn is about the upright axis and so keeps the tilt that the two points gave.
    const Quaternion flattest = Quaternion::AngleAxis(StraightOver(heading), Axis::up) * shownRotation;
    const auto placeFor = [&](Quaternion rotation) {
        constexpr float pockets = 0.07f; // metres beyond the noses
        ViewFit fit(rotation, fov, view.Aspect(), {0.97f, 0.65f, 0.97f});
        for (const float x : {-size.x - pockets, size.x + pockets})
            for (const float z : {-size.z - pockets, size.z + pockets})
                fit.Include({x, table.ballY(), z});
        return fit.Position();
    };
    // Where there is room above and below, it looks down more steeply, as long as it need not go away for
    // that.
    const Vector3 middle{0, table.ballY(), 0};
    shownRotation = flattest;
    shownPosition = placeFor(flattest);
    const float furthest = 1.02f * Distance(shownPosition, middle);
    // Tries 5, 10 and 15 degrees and keeps the last one before the distance grows by more than 2
    // percent: from 3 away, up to 3.06.
    for (float steeper = 5; steeper <= 15; steeper += 5) {
        const Quaternion rotation = flattest * Quaternion::AngleAxis(steeper, Axis::right);
        const Vector3 place = placeFor(rotation);
        if (Distance(place, middle) > furthest) break;
        shownRotation = rotation;
        shownPosition = place;
    }
}

/*
 * Leads a camera around the table by a few numbers that fingers change: angle, height, zoom and a
 * look aside. Each update first reads the fingers into the wanted values, then eases the smoothed
 * ones towards them and builds the camera's pose from these. Init has to come before, since
 * without settings, display and camera an update does nothing. SetInitial writes wanted and
 * smoothed values alike, so the first view does not glide in from elsewhere.
 */
#include "aiming/PerspectiveLookAroundController.h"

#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "play/PoolMatchUI.h"
#include "table/BallTable.h"
#include "table/TableConfig.h"
#include "ui/widgets/InputControl.h"

#include <cmath>

using Vector3Ex::OnGround;

PerspectiveLookAroundController::CameraParams
PerspectiveLookAroundController::CameraParams::Lerp(const CameraParams& a, const CameraParams& b, float t) {
    t = Clamp01(t);
    return {::Lerp(a.position, b.position, t), ::Lerp(a.rotation, b.rotation, t), ::Lerp(a.fov, b.fov, t)};
}

void PerspectiveLookAroundController::Init(const TableConfig& config, PoolMatchUI& display) {
    tableConfig = &config;
    ui = &display;
    const CameraBehavioursDB* cameras = CameraBehavioursDB::GetInstance(config.cameraBehaviourDBName);
    settings = cameras ? cameras->GetPerspectiveControllerSettings() : nullptr;
    // A finger held under the old settings must not go on dragging; it has to be taken up anew.
    isHeld = false;
}

void PerspectiveLookAroundController::SetInitial(float angle, float height) {
    smoothAngle = currentAngle = angle;
    smoothYOffset = yOffset = height;
}

void PerspectiveLookAroundController::UpdateControls() {
    if (!settings || !ui || !ui->perspectiveCamera) return;
    const float seconds = GameClock::Current().RealDelta();
    AdjustAim(seconds);
    SetCameraTransform(seconds);
}

// -- Fingers

void PerspectiveLookAroundController::AdjustAim(float seconds) {
    const InputControl::InputControlData& input =
        ui->inputControlWidget ? ui->inputControlWidget->myControlData : InputControl::controlData();
    // Asked before the drag, because it also reads the wheel, and because two fingers must not
    // turn the camera while they zoom.
    if (Zoom()) return;
    if (!isHeld) {
        if (!input.isTrackedTouchDown()) return;
        const InputControl::Touch finger = input.firstDownTouch();
        isHeld = true;
        touchId = finger.id;
        // The first frame only notes where the finger is, so the drag starts from there without a
        // jump.
        lastTouch = finger.pos;
        fingerSpeed = 0;
        return;
    }
    const InputControl::Touch finger = input.GetTouch(touchId);
    if (finger.isUp) {
        isHeld = false;
        return;
    }
    Drag(finger.pos - lastTouch, seconds);
    lastTouch = finger.pos;
}

bool PerspectiveLookAroundController::Zoom() {
    constexpr float zoomSpeed = 0.003f; // a pixel
    const InputControl::InputControlData& input =
        ui->inputControlWidget ? ui->inputControlWidget->myControlData : InputControl::controlData();
    constexpr float wheelSpeed = 0.1f;
    currentZoom = Clamp01(currentZoom + input.wheel * wheelSpeed);
    if (input.trackedTouches.size() < 2) {
        fingerDistance = 0;
        return false;
    }
    const float distance = Distance(input.trackedTouches[0].pos, input.trackedTouches[1].pos);
    // A distance of 0 means that there was no pair in the frame before, so a new pair is only
    // measured. Spreading two fingers by 100 pixels adds 0.3.
    if (fingerDistance > 0) currentZoom = Clamp01(currentZoom + (distance - fingerDistance) * zoomSpeed);
    fingerDistance = distance;
    isHeld = false; // the one that stays begins anew
    return true;
}

void PerspectiveLookAroundController::Drag(Vector3 movement, float seconds) {
    // The speed below divides by this; written as a negation, the test turns away a NaN too.
    if (!(seconds > 0)) return;
    constexpr float fast = 2000, old = 0.75f; // pixels a second; part of the mean that stays
    fingerSpeed = fingerSpeed * old + movement.Magnitude() / seconds * (1 - old);
    // A slow finger turns at half rate for fine work. At a mean of 1000 pixels a second the factor
    // is 0.75, so a drag over half the width turns 0.75 * 0.5 * 360 = 135 degrees.
    const float factor = Lerp(0.5f, 1.0f, Clamp01(fingerSpeed / fast));
    const Screen& screen = Screen::Current();
    if (ui->isControllingLookSpin()) { // the table follows the finger
        // From the middle, half a screen of movement reaches the limit of 1.
        aside.x = Clamp(aside.x - 2 * movement.x / static_cast<float>(screen.Width()), -1.0f, 1.0f);
        aside.y = Clamp(aside.y - 2 * movement.y / static_cast<float>(screen.Height()), -1.0f, 1.0f);
    } else if (std::fabs(movement.x) > std::fabs(movement.y)) {
        currentAngle += factor * movement.x / static_cast<float>(screen.Width()) * 360;
    } else {
        // At the default speed of 3, two thirds of the screen's height lead through the whole
        // default range from 0 to 2.
        const float raised = yOffset + yOffsetSpeed * movement.y / static_cast<float>(screen.Height());
        yOffset = Clamp(raised, yOffsetRange.min, yOffsetRange.max);
    }
}

// -- The camera

PerspectiveLookAroundController::CameraParams
PerspectiveLookAroundController::GetCameraParams(const LookAroundSettings::ShootCameraSettings& s) const {
    const BallTable& table = *tableConfig->table;
    const float ballY = tableConfig->ballY();
    // The camera stands opposite to where it looks: at angle 0 it is on the side away from
    // forward.
    const Vector3 back = Quaternion::AngleAxis(smoothAngle, Axis::up) * -Axis::forward;
    const BallTable::CollisionPoint stand =
        table.FindCollisionPointWithTable({}, back, s.cameraDisplace.z, s.roundedCornerRadius);
    const Vector3 position = OnGround(stand.position, ballY + s.cameraDisplace.y);
    const FloatRange across = table.FindMinMaxIntersectionAlongTheLine(stand.normal, stand.position);
    // The middle of the line that crosses the table from the camera's stand: with an intersection
    // from 2 to 12 it lies 7 along the normal. An influence of 0 looks at the table's centre
    // instead, 1 at this point, and values between mix them.
    const Vector3 opposite = OnGround(stand.position + stand.normal * ((across.min + across.max) / 2), ballY);
    const Vector3 seen =
        Lerp(Vector3{0, ballY, 0}, opposite, Clamp01(s.normalViewInfluence)) + Axis::up * s.viewDisplace.y;
    // Only the level part is turned; the height of the target is shifted separately below. The
    // camera's own place is not touched by looking aside.
    const Vector3 ahead =
        Quaternion::AngleAxis(lookOffset.x * settings->xAngle, Axis::up) * OnGround(seen - position);
    const Vector3 target{position.x + ahead.x, seen.y + lookOffset.y * settings->yHeight,
                         position.z + ahead.z};
    return {position, Quaternion::LookRotation(target - position), s.fov};
}

void PerspectiveLookAroundController::SetCameraTransform(float seconds) {
    constexpr float lookSpeed = 10, angleSpeed = 5, heightSpeed = 5; // parts of the way, a second
    // Only the goal is cleared, so the eye glides back to the table when the switch goes off.
    if (!ui->isControllingLookSpin()) aside = {};
    lookOffset = Lerp(lookOffset, aside, Clamp01(seconds * lookSpeed));
    // Clamping keeps a long frame from overshooting: 0.1 seconds covers half the way, 0.2 or more
    // all of it. The angle is not wrapped, so the camera follows a finger past 360 without turning
    // back.
    smoothAngle = Lerp(smoothAngle, currentAngle, Clamp01(seconds * angleSpeed));
    smoothYOffset = Lerp(smoothYOffset, yOffset, Clamp01(seconds * heightSpeed));
    // Three settings span two halves: a height of 1.5 mixes look2 and look3 evenly. At exactly 1
    // both halves give look2, so the change between them is not seen.
    const bool isHigh = smoothYOffset > 1;
    const CameraParams view = CameraParams::Lerp(GetCameraParams(isHigh ? settings->look2 : settings->look1),
                                                 GetCameraParams(isHigh ? settings->look3 : settings->look2),
                                                 isHigh ? smoothYOffset - 1 : smoothYOffset);
    Camera& camera = *ui->perspectiveCamera;
    camera.GetTransform().SetPose(view.position, view.rotation);
    camera.view.isOrthographic = false;
    camera.view.fieldOfView = settings->zoomRange.Lerp(currentZoom);
}

/*
 * Holds one behaviour at a time and drives it each frame: finger movement first changes
 * horizontalAngle and yOffset, and then the behaviour's Update moves the camera, so a turn counts
 * in the same frame. Switching places clones the new behaviour, resets both values and starts the
 * clone.
 */
#include "cameras/menus/MenuCameraController.h"

#include "base/Log.h"
#include "cameras/CameraBehavioursDB.h"
#include "engine/render/Screen.h"
#include "ui/widgets/InputControl.h"

DESCRIBED(MenuCameraController)

void MenuCameraController::SetPos(MenuCameraPosition position, bool instant) {
    Log::Info("SET POS " + EnumText(position));
    if (CameraBehavioursDB* cameras = CameraBehavioursDB::instance()) SetPos(position, *cameras, instant);
}

void MenuCameraController::SetPos(MenuCameraPosition position, CameraBehavioursDB& cameras, bool instant) {
    SetBehaviour(cameras.GetMenuCamera(position), instant);
}

void MenuCameraController::SetBehaviour(const MenuCameraBehaviour* newBehaviour, bool instant) {
    const auto text = [](bool value) { return value ? "True" : "False"; };
    Log::Info(std::string("SET BEH ") + text(newBehaviour) + " instant " + text(instant));
    // Each switch lets fingers in again, so a caller that wants to keep them out must clear this
    // afterwards.
    canMove = true;
    behaviour = newBehaviour ? newBehaviour->Clone() : nullptr;
    // Null leaves no behaviour, and OnFrame then does nothing.
    if (!behaviour) return;
    // Reset before Start, since an instant start already places the camera by these values.
    horizontalAngle = yOffset = 0;
    behaviour->Start(*this, instant);
}

void MenuCameraController::OnFrame(float seconds) {
    if (!behaviour || !isActive) return;
    if (canMove) AdjustAim(seconds);
    behaviour->Update();
}

void MenuCameraController::AdjustAim(float seconds) {
    const InputControl::InputControlData& input = InputControl::controlData();
    // The first frame of a touch just records it, as there is no earlier position to measure a
    // movement from.
    if (!isHeld && input.isTrackedTouchDown()) {
        const InputControl::Touch finger = input.firstDownTouch();
        isHeld = true;
        touchId = finger.id;
        lastTouch = finger.pos;
        return;
    }
    const InputControl::Touch finger = input.GetTouch(touchId);
    if (isHeld && !finger.isUp) {
        Turn(finger.pos - lastTouch);
        lastTouch = finger.pos;
        return;
    }
    // Also reached in the frame when the finger lifts. The view goes on turning the way of the
    // last sideways swipe: at an autoMoveSpeed of 10, a frame of 0.02 seconds adds 0.2 degrees.
    isHeld = false;
    if (behaviour->autoMoveSpeed > 0) horizontalAngle += lastDirection * seconds * behaviour->autoMoveSpeed;
}

void MenuCameraController::Turn(Vector3 movement) {
    const Screen& screen = Screen::Current();
    // The larger part of the movement wins, so a slightly slanted swipe does not change both
    // values. A swipe over a quarter of the screen's width turns by 90 degrees.
    if (std::fabs(movement.x) > std::fabs(movement.y)) {
        horizontalAngle += movement.x / static_cast<float>(screen.Width()) * 360;
        lastDirection = movement.x >= 0 ? 1 : -1;
    } else {
        yOffset =
            Clamp(yOffset + movement.y * yOffsetSpeed / static_cast<float>(screen.Height()), -1.0f, 1.0f);
    }
}

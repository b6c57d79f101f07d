/*
 * Adds a standing state to the swipe controls, held in forceIsControllingLook: while it is set,
 * the aim is copied from the camera's heading. A flick or a drag past the top sets it; a flick
 * down, a drag below minY2Offset, spin or power clears it. yOffset is the height at the cue and
 * y2Offset the tilt when standing, and DragUp joins the two scales at maxYOffset and minY2Offset.
 * UpdateControls must run the base class before it copies the heading.
 */
#include "aiming/PoolPlayerControllerSwipeOnTable.h"

#include "aiming/StrikeMotion.h"
#include "engine/core/GameClock.h"
#include "engine/render/Screen.h"
#include "play/PoolMatch.h"

DESCRIBED(PoolPlayerControllerSwipeOnTable)

using OnTable = PoolPlayerControllerSwipeOnTable;

namespace {

// Short, nearly without turning, and long enough up or down: on a screen 1000 pixels high, more
// than 10 pixels in under 0.3 seconds.
bool IsFlick(const OnTable::TouchParams& finger) {
    constexpr float shortest = 0.01f; // of the screen's height
    return finger.time < 0.3f && finger.totalAngleDelta < 1 &&
           finger.totalPositionDeltaYAbs > shortest * static_cast<float>(Screen::Current().Height());
}

} // namespace

// Bending down puts the camera at the cue, but y2Offset keeps its value; standing up leaves both
// heights to the caller.
void OnTable::SetForceIsControllingLook(bool looks) {
    if (forceIsControllingLook && !looks) yOffset = 0;
    forceIsControllingLook = looks;
}

void OnTable::StartTurn() {
    startTilt = y2Offset;
    moveInTime = 0;
    inMoveInAnimation = true;
    yOffset = 0;
}

// The height stays, whoever stood bends down.
void OnTable::MoveIn(float seconds) {
    moveInTime += seconds;
    // Negative until moveInDelay has passed, so Clamp01 holds the tilt and the heading at their
    // start.
    const float time = moveInTime - moveInDelay;
    y2Offset = Lerp(startTilt, 0, Clamp01(time / moveInDuration));
    // Seconds for this turn: 90 degrees at 2 seconds a circle take 0.5. Zero is left out below, as
    // it would be a divisor.
    const float turning = std::fabs(DeltaAngle(startAimAngle, aimAngle())) * durationPerCircle / 360;
    if (turning > 0) SetCameraAimAngle(LerpAngle(startAimAngle, aimAngle(), Clamp01(time / turning)));
    // The longer of the two movements decides when it ends.
    inMoveInAnimation = time <= std::max(moveInDuration, turning);
}

void OnTable::UpdateControls() {
    if (isControllingSpin() || power() > 0) { // down to the cue
        forceIsControllingLook = false;
        yOffset = 0;
    }
    if (touch.isMouseDown) inMoveInAnimation = false;
    HandleSecondTouch();
    PoolPlayerControllerSwipe::UpdateControls();
    // Comes after the base class, so that the aim gets the heading as this frame's drag left it.
    if (forceIsControllingLook) SetAimAngle(cameraAimAngle());
}

float OnTable::DragSideways(float turns) {
    // With the look control already on, a sideways drag above maxYOffset is enough to stand up.
    if (!forceIsControllingLook && isControllingLookSpin() && topViewForMax && yOffset > maxYOffset) {
        SetForceIsControllingLook(true);
        y2Offset = minY2Offset;
    }
    return PoolPlayerControllerSwipe::DragSideways(turns);
}

void OnTable::DragUp(float rise) {
    PoolPlayerControllerSwipe::DragUp(rise);
    if (forceIsControllingLook) {
        // Both switches land exactly on the other's limit, and neither comparison holds there, so
        // the state does not flip back without further movement.
        if (y2Offset >= minY2Offset) return;
        forceIsControllingLook = false;
        y2Offset = minY2Offset;
        yOffset = maxYOffset;
    } else if (topViewForMax && yOffset > maxYOffset) {
        yOffset = maxYOffset;
        y2Offset = minY2Offset;
        SetForceIsControllingLook(true);
    }
}

void OnTable::Release(const TouchParams& finger) {
    if (!flickToGetUp || !IsFlick(finger)) return;
    // A net movement of 0 counts as down.
    const bool isUp = finger.totalPositionDeltaY > 0;
    if (isUp != forceIsControllingLook) SetForceIsControllingLook(isUp);
}

void OnTable::Settle(float seconds) {
    secondTouch.isMouseDown = false;
    PoolPlayerControllerSwipe::Settle(seconds);
}

Vector3 OnTable::lookSpinOffset() const {
    // Asks the base class, because the override here is true whenever the flag is set.
    return forceIsControllingLook && !PoolPlayerControllerSwipe::isControllingLookSpin()
               ? Vector3{}
               : PoolPlayerControllerSwipe::lookSpinOffset();
}

// It turns and tilts the view beside the first one, always at the same speed.
void OnTable::HandleSecondTouch() {
    const InputControl::InputControlData& input = touchInput();
    if (touch.isMouseDown && !secondTouch.isMouseDown &&
        input.IsTrackedTouchDownWithIdDifferentThan(touch.touchId)) {
        const InputControl::Touch other = input.firstDownTouch();
        secondTouch = {.isMouseDown = true, .touchId = other.id, .prevTouchPositionScreen = other.pos};
        return;
    }
    if (!secondTouch.isMouseDown) return;
    const InputControl::Touch finger = input.GetTouch(secondTouch.touchId);
    if (finger.isUp) {
        secondTouch.isMouseDown = false;
        return;
    }
    // The position is stored even when the movement goes unused, so the view does not jump if the
    // player stands up with this finger already down.
    const Vector3 movement = finger.pos - std::exchange(secondTouch.prevTouchPositionScreen, finger.pos);
    if (!forceIsControllingLook) return;
    // The larger part of the movement wins. For the tilt, a third of the screen's height at
    // yOffsetSpeed 3 makes a change of 1.
    if (std::fabs(movement.x) > std::fabs(movement.y))
        SetCameraAimAngle(cameraAimAngle() - 360 * TurnFor(lookAngleSpeedRange, secondTouch) * movement.x /
                                                 static_cast<float>(Screen::Current().Width()));
    else
        y2Offset =
            Clamp(y2Offset + yOffsetSpeed * movement.y / static_cast<float>(Screen::Current().Height()),
                  -1.0f, 1.0f);
}

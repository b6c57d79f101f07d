/*
 * Steers by swipes: sideways turns the aim, up and down changes the camera's height, and a tap
 * while looking around aims at the point touched. EnterControl fetches the camera behaviours of a
 * view, and StartTurn resets the heights and begins the move in. Each frame then reads the finger,
 * sets the camera's angle, hands the offsets to the behaviours and updates the chosen one. The
 * offsets are shared by finger, move in and behaviours, so they are handed over after the first
 * two have changed them.
 */
#include "aiming/PoolPlayerControllerSwipe.h"

#include "aiming/StrikeMotion.h"
#include "aiming/UICueStrength.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "table/PoolBall.h"

DESCRIBED(PoolPlayerControllerSwipe)

using Swipe = PoolPlayerControllerSwipe;

// The base asks the display, which is reached through the player, so the player must be tested
// first.
bool Swipe::isControllingLookSpin() const { return player && PoolPlayerController::isControllingLookSpin(); }

float Swipe::power() const { return ui().cueStrength ? ui().cueStrength->power() : 0; }

// -- A turn

void Swipe::StartTurnWithControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) {
    // Set before entering, because EnterControl already turns the camera to the aim.
    newPlayer.aimAngle = newPlayer.desiredAimAngle;
    EnterControl(newPlayer, view, instant);
}

void Swipe::EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) {
    PoolPlayerController::EnterControl(newPlayer, view, instant);
    touch = {};
    Camera* camera = perspectiveCamera();
    // The direction from the camera to the ball is where the move in begins to turn. Without a
    // camera it starts at the aim itself, so there is nothing to turn.
    startAimAngle = camera ? AngleForAim(Vector3Ex::OnGround(aimingBall().body().currentTransform.position -
                                                             camera->GetTransform().Position()))
                           : aimAngle();
    SetCameraAimAngle(aimAngle());
    const auto take = [&](CameraGroupType group, SnookerCameraType type) {
        TakeCamera(group, type);
        return cameraBeh;
    };
    spinCameraBeh = take(view.groupType, SnookerCameraType::SpinCamera);
    lookCameraBeh = take(view.groupType, SnookerCameraType::LookCamera);
    topCameraBeh = take(CameraGroupType::Group0, SnookerCameraType::TopCamera);
    // Taken last, because each call overwrites cameraBeh: the three before are copied away, and
    // this one stays there as the usual view.
    TakeCamera(view.groupType, SnookerCameraType::FlyAroundCamera);
    ui().ShowPerspectiveCamera();
    // The behaviours are new, so the next one shown has to be started even if it plays the same
    // part as the last.
    shown = nullptr;
}

void Swipe::StartTurn() {
    yOffset = 1;
    y2Offset = 0;
    touchInput().ClearTrackedTouches();
    touch = {};
    inMoveInAnimation = true;
    moveInTime = 0;
}

void Swipe::MoveIn(float seconds) {
    moveInTime += seconds;
    // The height waits for the delay, while the turn below begins at once. This overwrites what a
    // finger has done to the height during the move in.
    yOffset = moveInRangeYOffsetRange.Lerp(Clamp01((moveInTime - moveInDelay) / moveInDuration));
    SetCameraAimAngle(LerpAngle(startAimAngle, aimAngle(), Clamp01(moveInTime / rotateDuration)));
    // Lasts as long as the longer of the two: with a delay of 1, a duration of 2 and a turn of 4
    // seconds, it ends after 4.
    inMoveInAnimation = moveInTime <= std::max(moveInDuration + moveInDelay, rotateDuration);
}

void Swipe::UpdateControls() {
    if (isMovingCueBall()) {
        // The finger on the handle must not steer the aim too. With the record empty, steering
        // begins anew after it is let go.
        touch = {};
        return;
    }
    AdjustAim();
    if (!isControllingLookSpin()) SetCameraAimAngle(aimAngle());
    // After the line above, since the move in replaces the camera's angle with one on the way to
    // the aim.
    if (inMoveInAnimation) MoveIn(GameClock::Current().Delta());
    HandOverOffsets();
    Show(ChooseCamera());
}

// -- The camera

SnookerCameraBehaviour* Swipe::ChooseCamera() {
    // Spin goes before all else. Once there is power, the usual camera is shown even from the top
    // view or while looking around.
    if (isControllingSpin()) return spinCameraBeh.get();
    if (isInTopView() && power() == 0) return topCameraBeh.get();
    return (isControllingLookSpin() && power() == 0 ? lookCameraBeh : cameraBeh).get();
}

void Swipe::Show(SnookerCameraBehaviour* behaviour) {
    Camera* camera = perspectiveCamera();
    if (!behaviour || !camera) return;
    if (shown != behaviour) {
        const bool wasFlat = camera->view.isOrthographic; // from there nothing leads on evenly
        behaviour->Start(*camera, this, wasFlat);
        shown = behaviour;
        // Repeated after the start, so that the first update uses the present offsets whatever the
        // start has set.
        HandOverOffsets();
    }
    behaviour->Update();
}

void Swipe::UpdateCamera() { Show(cameraBeh.get()); }

Vector3 Swipe::lookSpinOffset() const { return ui().lookSpinOffset(); }

void Swipe::HandOverOffsets() {
    const auto write = [](const std::shared_ptr<SnookerCameraBehaviour>& behaviour, auto change) {
        if (behaviour) change(*behaviour);
    };
    const bool isLooking = isControllingLookSpin();
    write(cameraBeh, [&](SnookerCameraBehaviour& flying) {
        flying.lookingOffset = lookSpinOffset();
        // Lowers the view only for as long as there is power; yOffset itself is kept, so the
        // player's height returns afterwards.
        flying.yOffset = power() > 0 ? 0 : yOffset;
        flying.y2Offset = y2Offset;
    });
    write(lookCameraBeh, [&](SnookerCameraBehaviour& looking) {
        looking.lookingOffset = lookSpinOffset();
        if (isLooking) looking.yOffset = 1;
        looking.y2Offset = y2Offset;
    });
    if (isControllingSpin()) write(spinCameraBeh, [](SnookerCameraBehaviour& spin) { spin.yOffset = 0; });
    write(topCameraBeh, [&](SnookerCameraBehaviour& top) { top.yOffset = yOffset; });
}

// -- The finger

void Swipe::AdjustAim() {
    const InputControl::InputControlData& input = touchInput();
    // At least a millisecond, because the finger's speed is divided by it.
    const float seconds = std::max(GameClock::Current().RealDelta(), 0.001f);
    if (!touch.isMouseDown && input.isTrackedTouchDown()) {
        const InputControl::Touch first = input.firstDownTouch();
        touch = {.isMouseDown = true, .touchId = first.id, .prevTouchPositionScreen = first.pos};
        return;
    }
    const InputControl::Touch finger = input.GetTouch(touch.touchId);
    if (touch.isMouseDown && finger.isUp) {
        touch.isMouseDown = false;
        // The frame of the release moves nothing: the tap is judged by the last position held,
        // then the height settles.
        Release(touch);
    }
    if (!touch.isMouseDown) return Settle(seconds);

    const Vector3 movement = finger.pos - touch.prevTouchPositionScreen;
    touch.time += seconds;
    touch.totalMoveSpeed =
        SmoothSpeed(touch.totalMoveSpeed, Vector2{movement.x, movement.y}.Magnitude() / seconds,
                    oldMoveSpeedInfluence, seconds);
    const float heightBefore = yOffset;
    Drag(movement);
    // Counts the height really gained, so pushing on against the limit adds nothing.
    touch.totalYOffset += std::fabs(yOffset - heightBefore);
    touch.prevTouchPositionScreen = finger.pos;
}

void Swipe::Drag(Vector3 movement) {
    const bool isUp = std::fabs(movement.x) <= std::fabs(movement.y);
    // The first movement decides for the whole touch: (10, 4) makes it sideways, equal parts make
    // it upright. With canControlBothOffsets each frame decides for itself.
    if (!touch.isDirectionKnown && (movement.x != 0 || movement.y != 0)) {
        touch.isDirectionKnown = true;
        touch.isDirectionY = isUp;
    }
    if (canControlBothOffsets ? isUp : touch.isDirectionY) {
        touch.totalPositionDeltaY += movement.y;
        touch.totalPositionDeltaYAbs += std::fabs(movement.y);
        DragUp(yOffsetSpeed * movement.y / static_cast<float>(Screen::Current().Height()));
    } else {
        touch.totalAngleDelta +=
            std::fabs(DragSideways(360 * movement.x / static_cast<float>(Screen::Current().Width())));
    }
}

float Swipe::TurnFor(const FloatRange& range, const TouchParams& finger) const {
    // For speeds from 100 to 300, a finger at 200 gets the middle of the range.
    return range.Lerp(fingerSpeedRange.InverseLerp(finger.totalMoveSpeed));
}

float Swipe::DragSideways(float turns) {
    if (isControllingLookSpin()) {
        const float angle = turns * TurnFor(lookAngleSpeedRange, touch);
        // Subtracted because positive angles turn towards -x, so a finger going right turns the
        // view right. While looking around only the camera turns and the aim stays.
        SetCameraAimAngle(cameraAimAngle() - angle);
        return angle;
    }
    // The rate depends on whether the present aim would meet a ball that may be hit, so each case
    // has its own range.
    const float angle =
        turns * TurnFor(AimTouchesAvailableBall() ? angleSpeedRange : nonTouchingAngleSpeedRange, touch);
    SetAimAngle(aimAngle() - angle);
    return angle;
}

void Swipe::DragUp(float rise) {
    // Looking around has a height of its own, so the one used for aiming is unchanged on return.
    float& height = isControllingLookSpin() ? y2Offset : yOffset;
    height = Clamp(height + rise, -1.0f, 1.0f);
}

// A tap aims there, for whoever looks around.
void Swipe::Release(const TouchParams& finger) {
    const Camera* camera = perspectiveCamera();
    if (!finger.isTap() || !camera || !isControllingLookSpin()) return;
    const Vector3 point = ToWorldPosition(*camera, finger.prevTouchPositionScreen);
    SetAimAngle(AngleForAim(Vector3Ex::OnGround(point - aimingBall().body().currentTransform.position)));
}

void Swipe::Settle(float seconds) {
    // A part of the way for this frame: a sixth at 60 frames a second, all of it from a tenth of a
    // second on. A drag may go from -1 to 1, but at rest the height returns to between 0 and
    // maxYOffset.
    const float back = std::min(1.0f, 10 * seconds);
    if (yOffset < 0) yOffset = Lerp(yOffset, 0, back);
    if (yOffset > maxYOffset) yOffset = Lerp(yOffset, maxYOffset, back);
}

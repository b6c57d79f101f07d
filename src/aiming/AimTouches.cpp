// The fingers of the position controller.

#include "aiming/AimSight.h"
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "table/PoolBall.h"

using Controller = PoolPlayerControllerSwipeOnTablePosition;

namespace {

constexpr FloatRange standingHeights{1, 2}; // between which the player stands up

// For speeds: a frame may take no time at all.
float FrameSeconds() { return std::max(GameClock::Current().Delta(), 1 / 60.0f); }
float MeasuredSeconds() { return std::max(GameClock::Current().RealDelta(), 0.001f); }

} // namespace

// The wheel acts first, then fingers that land or lift, then the drag; without a finger the camera
// settles. A finger lifted in this frame goes through EndTouch and on to Settle at once.
void Controller::AdjustAim() {
    const InputControl::InputControlData& input = inputControl();
    if (input.wheel != 0) {
        constexpr float notch = 0.08f; // as a finger's way up the screen
        DragUp(input.wheel * notch * static_cast<float>(Screen::Current().Height()));
        // DragUp has just set this speed. Cleared, a notch moves the height once and does not
        // coast on.
        yOffsetAimSpeed = 0;
    }
    if (input.isTrackedTouchDown()) {
        const bool isFirst = !touch.isMouseDown;
        StartTouches(input);
        // The first finger has no way behind it yet, so its drag starts in a later frame. A second
        // finger that lands does not keep the first from dragging in this one.
        if (isFirst) return;
    }
    const InputControl::Touch finger = input.GetTouch(touch.touchId);
    if (touch.isMouseDown && finger.isUp) EndTouch();
    if (secondTouch.isMouseDown && input.GetTouch(secondTouch.touchId).isUp) secondTouch.isMouseDown = false;

    if (touch.isMouseDown) {
        Drag(
            {finger.pos.x - touch.prevTouchPositionScreen.x, finger.pos.y - touch.prevTouchPositionScreen.y});
        touch.prevTouchPositionScreen = finger.pos;
        return;
    }
    // With the first finger gone the second is forgotten too, so it cannot take over the drag.
    secondTouch.isMouseDown = false;
    if (!dissableYOffsetReturn) Settle();
}

void Controller::StartTouches(const InputControl::InputControlData& input) {
    const auto start = [](TouchParams& record, const InputControl::Touch& finger) {
        // The whole record is replaced, so the time and way of the last touch do not count for the
        // new one.
        record = {.isMouseDown = true, .touchId = finger.id, .prevTouchPositionScreen = finger.pos};
    };
    if (!touch.isMouseDown)
        start(touch, input.firstDownTouch());
    else if (!secondTouch.isMouseDown && input.IsTrackedTouchDownWithIdDifferentThan(touch.touchId))
        start(secondTouch, input.firstDownTouch());
}

// A tap looks somewhere else, or takes another ball to strike.
void Controller::EndTouch() {
    touch.isMouseDown = false;
    const Camera* camera = perspectiveCamera();
    if (!touch.isTap() || !camera) return;
    const Vector3 point = ToWorldPosition(*camera, touch.prevTouchPositionScreen);
    if (isControllingLookSpin()) {
        const Vector3 size = table().table->innerTableSize();
        const float x = size.x - table().ballRadius(), z = size.z - table().ballRadius();
        centerOfAttentionLooking = {Clamp(point.x, -x, x), point.y, Clamp(point.z, -z, z)};
    }
    if (player->turnParams.canSwitchCueBall) SelectTouchedBall(point);
}

void Controller::SelectTouchedBall(Vector3 pointOnTable) {
    const Vector3 eye = perspectiveCamera()->GetTransform().Position();
    PoolBall* nearest = nullptr;
    float least = 0;
    for (const Ref<PoolBall>& ball : match().balls) {
        if (!ball->inGame) continue;
        const Vector3 place = CentreOf(*ball);
        // The touched point lies on the table, often behind the ball that is seen there. So the
        // ball is measured against the line from that point to the eye, with a tenth of a radius
        // to spare.
        if (Vector3Ex::PointToLineDistance(place, pointOnTable, eye) > 1.1f * table().ballRadius()) continue;
        const float away = Vector3Ex::HorizontalDistance(place, eye);
        // Where several balls lie on that line, the one nearest to the eye is in front of the
        // others.
        if (nearest && away >= least) continue;
        nearest = ball.Get();
        least = away;
    }
    if (!nearest) return;
    Log::Info("Ball Selected " + EnumText(nearest->BallType()));
    player->SetAimingBall(nearest);
}

// -- Dragging

void Controller::Drag(Vector2 movement) {
    const float heightBefore = yOffset;
    touch.time += GameClock::Current().RealDelta();
    touch.totalMoveSpeed = SmoothSpeed(touch.totalMoveSpeed, movement.Magnitude() / MeasuredSeconds(),
                                       oldMoveSpeedInfluence, MeasuredSeconds());
    // A sideways drag thus leaves no upward speed behind; DragUp sets it anew.
    yOffsetAimSpeed = 0;

    // A finger that goes slowly trembles: its small steps count as part of a longer way.
    constexpr float smallSteps = 1 / 240.0f; // of the screen's height
    // Older steps fade to four fifths: three steps of 1 pixel make 1, 1.8 and 2.44. For a small
    // step this sum chooses the axis, but the distance moved is still that of the step itself.
    touch.lately = touch.lately * 0.8f + movement;
    const bool isSmall = movement.Magnitude() < smallSteps * static_cast<float>(Screen::Current().Height());
    const Vector2 way = isSmall ? touch.lately : movement;
    if (std::fabs(way.x) > std::fabs(way.y))
        DragSideways(movement.x);
    else
        DragUp(movement.y);
    // Measured after the limits have acted, so pushing against one adds nothing.
    touch.totalYOffset += std::fabs(yOffset - heightBefore);
}

// A slow finger turns by hundredths of a degree, a fast one sweeps the table.
void Controller::DragSideways(float movement) {
    const float fingerSpeed = fingerSpeedRange.InverseLerp(touch.totalMoveSpeed);
    const float turns = movement / static_cast<float>(Screen::Current().Width());
    const bool isLooking = isControllingLookSpin();
    if (canAllowPullDownFromXChange) canPullDownCamera = true;

    float angle;
    if (isLooking) {
        angle = 360 * turns * 2 * nonTouchingAngleSpeedRange.Lerp(fingerSpeed);
        lookCameraAngle -= angle;
    } else {
        const FloatRange& range =
            player->isPlaying && AimTouchesAvailableBall() ? angleSpeedRange : nonTouchingAngleSpeedRange;
        // Rises from 1 at a height of -0.5 to 2 at a height of 1: at 0.25 the finger turns one and
        // a half times as far.
        const float fromHigherUp = Lerp(1, 2, InverseLerp(-0.5f, 1, yOffset));
        angle = 360 * turns * range.Lerp(fingerSpeed) * fromHigherUp;
        if (canAim() && inertiaAim)
            SetPlayerAimAnglePreserveDistance(aimAngle() - angle);
        else
            ChangeAngle(angle);
        if (canAim()) MoveAttention(3 * Clamp01(HeightOf(movement)));
    }
    // In degrees per second, kept for TurnOn, which coasts on with it once the finger has lifted.
    xOffsetAimSpeed = angle / FrameSeconds();
    // Summed without the sign, so a move there and back does not cancel out.
    touch.totalAngleDelta += std::fabs(angle);
}

float Controller::HeightOf(float movement) const {
    return yOffsetSpeed * std::fabs(movement) / static_cast<float>(Screen::Current().Height());
}

void Controller::DragUp(float movement) {
    canPullDownCamera = true;
    xOffsetAimSpeed = 0;
    // HeightOf gives a size without direction, so the sign of the movement is put back.
    const float rise = std::copysign(HeightOf(movement), movement);
    if (isControllingLookSpin()) {
        lookCameraYOffset = Clamp(lookCameraYOffset + rise, -1.0f, 1.0f);
        return;
    }
    if (mode_ == Mode::Play) MoveAttention(3 * Clamp01(std::fabs(rise)));
    yOffsetAimSpeed = rise / FrameSeconds();
    SetYOffset(
        Clamp(yOffset + rise, -1.0f, canAim() ? yOffsetAlovedRangeMax : yOffsetAlovedRangeMaxSpectate));
    desiredCueStandup = standingHeights.InverseLerp(yOffset);
}

// -- Without a finger

void Controller::Settle() {
    const float seconds = GameClock::Current().Delta();
    if (mode_ == Mode::OffTable) {
        if (yOffset < 1) yOffset = Lerp(yOffset, 1, 3 * seconds);
        MoveAttention(3 * seconds);
    }
    if (mode_ == Mode::Play) SettleHeight(seconds);
    TurnOn(seconds);
}

void Controller::SettleHeight(float seconds) {
    const float back = 10 * GameClock::Current().RealDelta();
    const float slowing = yOffsetAimFriction * seconds;
    // Friction takes from the size and stops at zero, so it cannot turn the speed round: -0.5 with
    // a slowing of 0.02 becomes -0.48.
    yOffsetAimSpeed = std::copysign(std::max(0.0f, std::fabs(yOffsetAimSpeed) - slowing), yOffsetAimSpeed);
    yOffset += yOffsetAimSpeed * seconds;
    // Below this height the camera is pulled up with or without inertia. Above it, it comes back
    // down without inertia; with inertia it coasts on as far as the limit, where just the upward
    // speed is lost.
    const float rest = restingHeight();
    if (yOffset < rest) {
        yOffset = Lerp(yOffset, rest, back);
        yOffsetAimSpeed = 0;
    } else if (!inertiaAim) {
        yOffset = Lerp(yOffset, rest, back);
    } else if (yOffset >= yOffsetAlovedRangeMax) {
        yOffsetAimSpeed = std::min(yOffsetAimSpeed, 0.0f);
        yOffset = yOffsetAlovedRangeMax;
    }
    desiredCueStandup = standingHeights.InverseLerp(yOffset);
    if (canPullDownCamera && yOffset >= yOffsetPullDownRangeMax)
        yOffset = Lerp(yOffset, yOffsetPullDownRangeMax, back);
}

// Below the resting height, turning also lifts the camera, by one for a full circle: 36 degrees
// give 0.1. That lift ends 0.01 short of rest.
void Controller::TurnOn(float seconds) {
    const float speed = Lerp(xOffsetAimSpeed, 0, xOffsetAimFriction2 * seconds);
    // The share taken above would let the turn creep on ever more slowly; the fixed amount taken
    // here brings it to a stop.
    xOffsetAimSpeed = std::copysign(std::max(0.0f, std::fabs(speed) - xOffsetAimFriction * seconds), speed);
    const float step = xOffsetAimSpeed * seconds;
    if (step == 0) return;
    if (isControllingLookSpin()) lookCameraAngle -= step;
    if (!canAim()) {
        ChangePlayerAngle(aimAngle() - step);
        return;
    }
    SetPlayerAimAnglePreserveDistance(aimAngle() - step);
    // A camera that turns below the standard height comes up slowly.
    if (-1 <= yOffset && yOffset < restingHeight())
        yOffset = std::min(restingHeight() - 0.01f, yOffset + std::fabs(step) / 360);
}

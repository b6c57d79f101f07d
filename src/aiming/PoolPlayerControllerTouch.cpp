/*
 * Turns the way of one finger over a view from above into the aim angle. A press fills
 * touchStartParams, later steps are measured from what is stored there, and controlType picks the
 * formula that makes degrees of them. With no finger down the aim eases towards desiredAimAngle,
 * so code that turns the aim at once has to bring desiredAimAngle along, or the easing would pull
 * the aim back.
 */
#include "aiming/PoolPlayerControllerTouch.h"

#include "aiming/AimSight.h"
#include "aiming/StrikeMotion.h"
#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cameras/TopViewCameraRender.h"
#include "engine/core/GameClock.h"
#include "engine/core/Scene.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/display/TouchAnimation.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(PoolPlayerControllerTouch)

void PoolPlayerControllerTouch::SetAimAngle(float angle) {
    // Without a player the request is dropped, desiredAimAngle included. Otherwise goal and aim
    // are set together, so that EaseAim does not return to an older goal.
    if (!player) return;
    desiredAimAngle = angle;
    PoolPlayerController::SetAimAngle(angle);
}

void PoolPlayerControllerTouch::EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view,
                                             bool instant) {
    // The base goes first, so that desiredAimAngle copies the angle that it leaves behind.
    PoolPlayerController::EnterControl(newPlayer, view, instant);
    isButtonDown = false;
    desiredAimAngle = aimAngle();
    touchStartParams = {};
    ui().ShowPerspectiveCamera();
    if (auto* picture = GetScene().Find<TopViewCameraRender>()) picture->Hide(); // all of the view is one
    TakeCamera(view.groupType, SnookerCameraType::TopCamera);
    if (cameraBeh && perspectiveCamera()) cameraBeh->Start(*perspectiveCamera(), this, instant);
}

void PoolPlayerControllerTouch::UpdateControls() {
    UpdateTouchPosition();
    UpdateCamera();
}

void PoolPlayerControllerTouch::UpdateCamera() {
    if (cameraBeh) cameraBeh->Update();
}

void PoolPlayerControllerTouch::CueBallPositionChanged(Vector3) {
    if (player) desiredAimAngle = aimAngle();
}

// Height is ignored. The reach of 1.5 radii makes the circles of two touching balls overlap: a
// point midway is one radius from either centre, and the ball earlier in the list wins. Null when
// none is near.
PoolBall* PoolPlayerControllerTouch::HitBall(Vector3 worldPosition) const {
    for (const Ref<PoolBall>& ball : match().balls) {
        const Vector3 place = CentreOf(*ball);
        if (ball->inGame && ball != match().cueBall &&
            Vector3Ex::HorizontalDistance(place, worldPosition) < 1.5f * ball->radius())
            return ball.Get();
    }
    return nullptr;
}

// -- Fingers

void PoolPlayerControllerTouch::UpdateTouchPosition() {
    // Moving the cue ball drops the touch, so a finger that is still down afterwards begins a new
    // one from where it is then.
    if (isMovingCueBall()) {
        touchStartParams = {};
        isButtonDown = false;
        return;
    }
    if (!perspectiveCamera()) return;
    const InputControl::InputControlData& input = touchInput();
    if (!isButtonDown && input.isTrackedTouchDown()) StartTouch(input.firstDownTouch());
    if (!isButtonDown) {
        EaseAim();
        return;
    }
    const InputControl::Touch finger = input.GetTouch(touchStartParams.touchId);
    touchStartParams.time += GameClock::Current().RealDelta();
    if (finger.isUp) {
        isButtonDown = false;
        if (IsTap(finger.pos)) ShowTap(ToWorldPosition(*perspectiveCamera(), finger.pos));
        return; // the aim is where the finger left it
    }
    // FollowTheFinger passes even with a resting finger, because UpdateAim still has to ease to
    // currentAngle. The others leave before lastPosScreen moves on, which lets small steps add up.
    if (controlType != ControlType::FollowTheFinger && OnlyTrembles(finger.pos)) return;
    switch (controlType) {
    case ControlType::FollowTheFinger:
        UpdateAim(finger.pos);
        break;
    case ControlType::FollowTheFingerProportional:
        UpdateAimProportional(finger.pos);
        break;
    case ControlType::XControls:
        UpdateAimX(finger.pos);
        break;
    }
    // UpdateAimX and UpdateAimProportional go straight to the base, past the override that sets
    // the goal. Without this line the aim would drift back after the release.
    desiredAimAngle = aimAngle();
    touchStartParams.lastPosScreen = finger.pos;
}

// Steps too small to have a direction count together, as soon as they have led somewhere.
bool PoolPlayerControllerTouch::OnlyTrembles(Vector3 fingerPos) {
    constexpr float step = 1 / 480.0f; // of the screen's height
    const float away = (fingerPos - touchStartParams.lastPosScreen).Magnitude();
    if (away >= step * static_cast<float>(Screen::Current().Height())) return false;
    // Called for its side effect: the smoothed speed falls while the finger rests.
    FingerSpeed({});
    return true;
}

void PoolPlayerControllerTouch::StartTouch(const InputControl::Touch& finger) {
    isButtonDown = true;
    // lastAngle is where the finger lies around the ball, not where the aim points. Only its
    // changes turn the aim, which therefore does not jump to the finger.
    touchStartParams = {.touchId = finger.id,
                        .startPosScreen = finger.pos,
                        .lastPosScreen = finger.pos,
                        .startAngle = aimAngle(),
                        .lastAngle = AngleForAim(WayToFinger(finger.pos)),
                        .currentAngle = aimAngle()};
}

bool PoolPlayerControllerTouch::IsTap(Vector3 fingerPos) const {
    constexpr float farthest = 1 / 144.0f; // of the screen's height
    const TouchStartParams& touch = touchStartParams;
    return touch.time < 0.25f && std::fabs(DeltaAngle(touch.startAngle, aimAngle())) < 1 &&
           Distance(fingerPos, touch.startPosScreen) <
               farthest * static_cast<float>(Screen::Current().Height());
}

// It turns nothing, but the player sees that it was felt.
void PoolPlayerControllerTouch::ShowTap(Vector3 worldPosition) {
    const PoolBall* ball = HitBall(worldPosition);
    ui().touchAnimation->SetToWorldPosition(ball ? CentreOf(*ball) : worldPosition);
    ui().touchAnimation->Show();
}

void PoolPlayerControllerTouch::EaseAim() {
    if (aimAngle() == desiredAimAngle) return;
    // Goes to the base, since the override would make the halfway angle the new goal and end the
    // easing there. At 60 frames a second a step covers 3 / 60 of what is left, so 2 degrees of
    // 40.
    PoolPlayerController::SetAimAngle(
        LerpAngle(aimAngle(), desiredAimAngle, GameClock::Current().Delta() * desiredAngleLerpSpeed));
}

// Over the table, from the struck ball.
Vector3 PoolPlayerControllerTouch::WayToFinger(Vector3 fingerPos) const {
    return Vector3Ex::OnGround(ToWorldPosition(*perspectiveCamera(), fingerPos) - CentreOf(aimingBall()));
}

void PoolPlayerControllerTouch::UpdateAim(Vector3 fingerPos) {
    TouchStartParams& touch = touchStartParams;
    const float angle = AngleForAim(WayToFinger(fingerPos));
    const KoruPhysics::Collision hit = SphereCastCueBall(*player);
    const bool touchesBall = hit.isColliding && hit.collidingBody2()->tag == PoolGameType::PoolBallTag;
    // The goal is summed apart from the aim, which lags behind it. With a range of 0.25 to 1, a
    // finger that goes 20 degrees around the ball moves the goal by 5 while the aim is on a ball,
    // else by 20.
    touch.currentAngle +=
        (touchesBall ? angleSpeedRange.min : angleSpeedRange.max) * DeltaAngle(touch.lastAngle, angle);
    touch.lastAngle = angle;
    SetAimAngle(Lerp(aimAngle(), touch.currentAngle, GameClock::Current().RealDelta() * 10));
}

// From 0 for a slow finger to 1 for a fast one.
float PoolPlayerControllerTouch::FingerSpeed(Vector3 movement) {
    // The lower bound keeps a frame of no length from dividing by zero. Each call feeds the
    // smoothing, so one a frame is enough.
    const float seconds = std::max(GameClock::Current().RealDelta(), 0.001f);
    float& speed = touchStartParams.totalMoveSpeed;
    speed = SmoothSpeed(speed, movement.Magnitude() / seconds, oldMoveSpeedInfluence, seconds);
    return fingerSpeedRange.InverseLerp(speed);
}

float PoolPlayerControllerTouch::DegreesFor(float pixels, float fingerSpeed, bool isTouching) const {
    const FloatRange& range = isTouching ? angleSpeedRange : nonTouchingAngleSpeedRange;
    // With a factor of 0.5, 192 pixels on a screen 1920 wide make 360 * 0.5 * 0.1 = 18 degrees.
    return 360 * range.Lerp(fingerSpeed) * pixels / static_cast<float>(Screen::Current().Width());
}

void PoolPlayerControllerTouch::UpdateAimX(Vector3 fingerPos) {
    const Vector3 movement = fingerPos - touchStartParams.lastPosScreen;
    PoolPlayerController::SetAimAngle(
        aimAngle() - DegreesFor(movement.x, FingerSpeed(movement), AimTouchesAvailableBall()));
}

void PoolPlayerControllerTouch::UpdateAimProportional(Vector3 fingerPos) {
    TouchStartParams& touch = touchStartParams;
    const Vector3 movement = fingerPos - touch.lastPosScreen, way = WayToFinger(fingerPos);
    const float turned = DeltaAngle(touch.lastAngle, AngleForAim(way));
    // Moves on even when the turn is refused below, so a jump is forgotten and not made up for in
    // the next frame.
    touch.lastAngle += turned;
    const bool isTouching = AimTouchesAvailableBall();
    const float speed = FingerSpeed(movement);
    const bool follows = way.Magnitude() > minRotMagnitude && std::fabs(turned) <= maxAngleMoveInFrame;
    // A finger at speed 0.5 that goes 8 degrees around the ball, with the aim on no ball, counts
    // 0.625 of them: 5 degrees. If its way across the screen gives only 3, the aim turns by 5.
    const float following = Lerp(touchingBallAngleFactor, 1, isTouching ? 0 : speed);
    const float byAngle = follows ? std::fabs(turned) * following : 0;
    const float byWay = DegreesFor(movement.Magnitude(), speed, isTouching);
    PoolPlayerController::SetAimAngle(aimAngle() + TurningSense(movement, turned) * std::max(byAngle, byWay));
}

// Moving on along one way turns the aim on, moving back turns it back; only a way across decides anew.
float PoolPlayerControllerTouch::TurningSense(Vector3 movement, float turned) {
    TouchStartParams& touch = touchStartParams;
    const float sense = MathEx::SignZeroPositive(turned);
    const Vector3 way = movement.Normalized();
    if (Vector3Ex::IsZero(way)) return sense;
    const float along = Dot(way, touch.direction);
    // At 0.25, ways within about 75 degrees of the remembered line keep its sense, forwards or
    // reversed. The remembered way stays as it was, so a curving finger is compared with where it
    // began, not with its last step.
    if (touch.isDirectionSet && std::fabs(along) >= minDotToChangeDirection)
        return MathEx::SignZeroPositive(along) * touch.rotationSignWithDirection;
    touch.isDirectionSet = true;
    touch.direction = way;
    touch.rotationSignWithDirection = sense;
    return sense;
}

#pragma once

#include "aiming/PoolPlayerController.h"

// Aims on a view of the table from above: a finger turns the aim around the ball.
class PoolPlayerControllerTouch : public PoolPlayerController {
public:
    enum class ControlType {
        FollowTheFinger,            // by its way around the cue ball
        XControls,                  // by its way across the screen
        FollowTheFingerProportional // by the larger of the two
    };
    friend ENUM_NAMES(ControlType, FollowTheFinger, XControls, FollowTheFingerProportional);

    struct TouchStartParams {
        int touchId = 0;
        Vector3 startPosScreen, lastPosScreen;
        float startAngle = 0, time = 0; // of the aim; seconds since then
        float lastAngle = 0;            // around the ball
        float currentAngle = 0;         // that the aim eases to
        float totalMoveSpeed = 0;       // smoothed, pixels a second
        // Moving on along one way turns the aim on, even where the finger passes over the ball.
        bool isDirectionSet = false;
        Vector3 direction;
        float rotationSignWithDirection = 0;
    };

    ControlType controlType = ControlType::FollowTheFinger;
    // How far the aim follows, from slow to fast fingers: while it touches a ball, and while it does not.
    FloatRange angleSpeedRange, nonTouchingAngleSpeedRange;
    FloatRange fingerSpeedRange; // pixels a second
    float oldMoveSpeedInfluence = 0.75f;
    float maxAngleMoveInFrame = 30; // a finger that jumps further around the ball does not turn the aim
    float desiredAngleLerpSpeed = 3;
    float minRotMagnitude = 0.05f; // nor does one so near to the ball
    float minDotToChangeDirection = 0.25f;
    float touchingBallAngleFactor = 0.25f; // of the finger's way around the ball, while the aim is on one or
                                           // the finger slow

    FIELDS(PoolPlayerControllerTouch, PoolPlayerController, controlType, angleSpeedRange,
           nonTouchingAngleSpeedRange, fingerSpeedRange, oldMoveSpeedInfluence, maxAngleMoveInFrame,
           desiredAngleLerpSpeed, minRotMagnitude, minDotToChangeDirection, touchingBallAngleFactor)

    float desiredAimAngle = 0; // the aim eases there while no finger is down
    bool isButtonDown = false;
    TouchStartParams touchStartParams;

    bool isInTopView() const override { return true; }
    void SetAimAngle(float angle) override;
    void EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) override;
    void UpdateControls() override;
    void UpdateCamera() override;
    void CueBallPositionChanged(Vector3 newPosition) override;

    PoolBall* HitBall(Vector3 worldPosition) const; // an object ball that was touched

private:
    void UpdateTouchPosition();
    bool OnlyTrembles(Vector3 fingerPos);
    void StartTouch(const InputControl::Touch& finger);
    bool IsTap(Vector3 fingerPos) const;
    void ShowTap(Vector3 worldPosition);
    void EaseAim();
    void UpdateAim(Vector3 fingerPos);
    void UpdateAimX(Vector3 fingerPos);
    void UpdateAimProportional(Vector3 fingerPos);
    float FingerSpeed(Vector3 movement);
    float DegreesFor(float pixels, float fingerSpeed, bool isTouching) const;
    float TurningSense(Vector3 movement, float turned);
    Vector3 WayToFinger(Vector3 fingerPos) const;
};

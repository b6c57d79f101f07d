#pragma once

#include "aiming/PoolPlayerController.h"

// The older way to play behind the cue: a finger moved sideways turns the aim; moved up it raises the camera,
// until it looks down on the table. While the look control is on, the same finger looks around, and a tap
// aims.
class PoolPlayerControllerSwipe : public PoolPlayerController {
public:
    // One finger, since it went down.
    struct TouchParams {
        bool isMouseDown = false;
        int touchId = 0;
        Vector3 prevTouchPositionScreen;
        float totalYOffset = 0;                                    // what it did to the height
        float totalAngleDelta = 0;                                 // and to the aim or the view
        float totalPositionDeltaY = 0, totalPositionDeltaYAbs = 0; // pixels, while it went up or down
        bool isDirectionKnown = false, isDirectionY = false;
        float totalMoveSpeed = 0; // smoothed, pixels a second
        float time = 0;

        bool isTap() const { return time < 0.2f && totalAngleDelta < 1 && totalYOffset < 0.01f; }
    };

    // How far a finger turns the aim: parts of a full turn for each width of the screen, by how fast it
    // moves.
    FloatRange angleSpeedRange, nonTouchingAngleSpeedRange; // while the aim is on a ball, and while not
    FloatRange lookAngleSpeedRange;
    FloatRange fingerSpeedRange; // pixels a second
    float oldMoveSpeedInfluence = 0.75f;
    float yOffsetSpeed = 3;                      // for each height of the screen
    bool canControlBothOffsets = false;          // otherwise a finger keeps to the way in which it began
    float maxYOffset = 1, topYOffset = 0.8f;     // from the second on it is a view from above
    FloatRange moveInRangeYOffsetRange{0.5f, 0}; // of the height, when a turn begins
    float moveInDuration = 0.5f, moveInDelay = 0, rotateDuration = 0.5f; // seconds

    FIELDS(PoolPlayerControllerSwipe, PoolPlayerController, angleSpeedRange, nonTouchingAngleSpeedRange,
           lookAngleSpeedRange, fingerSpeedRange, oldMoveSpeedInfluence, yOffsetSpeed, canControlBothOffsets,
           maxYOffset, topYOffset, moveInRangeYOffsetRange, moveInDuration, moveInDelay, rotateDuration)

    float yOffset = 0;  // of the camera: 0 behind the cue, 1 highest
    float y2Offset = 0; // of whoever looks around: -1 bent down, 1 upright

    void StopMoveInAnimation() override { inMoveInAnimation = false; }
    bool isInMoveInAnimation() const override { return inMoveInAnimation; }
    bool isInTopView() const override { return yOffset >= topYOffset; }
    bool isMoving() const override { return touch.isMouseDown; }
    bool isMovingHorizontal() const override { return isMoving() && touch.totalAngleDelta > 0; }
    bool isMovingVertical() const override { return isMoving() && touch.totalYOffset > 0; }
    bool isControllingLookSpin() const override;
    void StartTurnWithControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) override;
    void EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) override;
    void StartTurn() override;
    void UpdateControls() override;
    void UpdateCamera() override;

    const SnookerCameraBehaviour* ShownCamera() const { return shown; }

protected:
    // What a finger does. The answer is how far something turned, in degrees.
    virtual float DragSideways(float turns);
    virtual void DragUp(float rise);
    virtual void Release(const TouchParams& finger);
    virtual void Settle(float seconds); // without a finger
    virtual void MoveIn(float seconds); // as a turn begins
    virtual void HandOverOffsets();
    virtual Vector3 lookSpinOffset() const;

    float power() const;
    float TurnFor(const FloatRange& range, const TouchParams& finger) const;
    void Show(SnookerCameraBehaviour* behaviour);

    TouchParams touch;
    std::shared_ptr<SnookerCameraBehaviour> spinCameraBeh, topCameraBeh, lookCameraBeh;
    bool inMoveInAnimation = false;
    float moveInTime = 0, startAimAngle = 0;

private:
    void AdjustAim();
    void Drag(Vector3 movement);
    SnookerCameraBehaviour* ChooseCamera();

    SnookerCameraBehaviour* shown = nullptr;
};

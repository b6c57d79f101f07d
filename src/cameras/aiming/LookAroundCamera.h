#pragma once

#include "cameras/CameraSettings.h"
#include "cameras/aiming/SnookerCameraBehaviour.h"

// The eyes of somebody who has stood up and walks along the rail, looking at the table: lower towards the
// cue, higher over the balls.
class LookAroundCamera : public SnookerCameraBehaviour {
public:
    Vector3 cameraDisplace;                  // y above the balls, z behind the rail
    Vector3 viewDisplace;                    // of the point looked at
    CameraSettings minSettings, maxSettings; // lowest and highest; in between they blend
    float minY2OffsetForCamera = 0;          // lower than this it goes back to where it came from
    float roundedCornerRadiusFactor = 0.9f;
    Vector2 angleRange; // degrees to the side and up, at the ends of looking
    // Parts, 0 to 1.
    float lookWhereWalkingOffset = 0; // look ahead instead of at the middle
    float origPosOffset = 0;          // from the table's middle towards the ball
    float useCueBallPosition = 0;     // walk around the ball instead of the table's middle
    float useDir = 0;                 // hold the cue towards the shot instead of square to the rail
    bool useCenterOfInterest = false; // in place of the cue ball
    // The cue in the hand, from the place at the rail: x to the side, y up, z to the table. Where it points,
    // from there, looking straight ahead and to the side.
    Vector3 cuePosDisplace, cueLookPosDisplace, cueLookPosDisplaceMax;

    FIELDS(LookAroundCamera, SnookerCameraBehaviour, cameraDisplace, viewDisplace, minSettings, maxSettings,
           minY2OffsetForCamera, roundedCornerRadiusFactor, angleRange, lookWhereWalkingOffset, origPosOffset,
           useCueBallPosition, useDir, useCenterOfInterest, cuePosDisplace, cueLookPosDisplace,
           cueLookPosDisplaceMax)

    std::shared_ptr<SnookerCameraBehaviour> Clone() const override {
        return std::make_shared<LookAroundCamera>(*this);
    }
    void Start(Camera& cam, AimedView* controller, bool instant) override;
    void Update() override;

    struct HeldCue {
        Vector3 position, lookAtPosition;
        float standup = 0; // 0: it lies on the ball
    };
    HeldCue CueInHand() const;

protected:
    Quaternion DesiredRotation() override;
    Vector3 DesiredPosition() override;

private:
    struct PosRotParams {
        Vector3 pos, viewPos;
        float fov = 0;
        Vector3 cuePos, cueLookAtPos;
    };
    PosRotParams DesiredParams() const;

    PosRotParams original; // when it was started
    Quaternion originalCameraRotation;
};

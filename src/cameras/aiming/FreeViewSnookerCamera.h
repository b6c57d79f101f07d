#pragma once

#include "base/Range.h"
#include "cameras/aiming/SnookerCameraBehaviour.h"

// Stands behind the cue ball. Lowered, it leans towards what the shot will hit.
class FreeViewSnookerCamera : public SnookerCameraBehaviour {
public:
    // x to the side, y up, z back; of the point looked at, z ahead.
    Vector3 cameraDisplace, viewDisplace;
    Vector3Range cameraDisplaceDelta, viewDisplaceDelta; // added when lowest and when raised
    float ballInfluence = 0; // 1 goes with the ball, 0 stays around the middle of the table
    float aimInfluence = 0;  // 1 turns with the aim
    float yOffsetFactorAngle = 1;
    float maxAngleChange = 0;       // degrees that it turns towards the path of a hit ball
    float maxMagnitude = 0;         // how much of the way to the hit it moves, when lowest,
    FloatRange cameraDistanceRange; // and no farther than this
    FIELDS(FreeViewSnookerCamera, SnookerCameraBehaviour, cameraDisplace, viewDisplace, cameraDisplaceDelta,
           viewDisplaceDelta, ballInfluence, aimInfluence, yOffsetFactorAngle, maxAngleChange, maxMagnitude,
           cameraDistanceRange)

    std::shared_ptr<SnookerCameraBehaviour> Clone() const override {
        return std::make_shared<FreeViewSnookerCamera>(*this);
    }
    void Start(Camera& cam, AimedView* controller, bool instant) override;

protected:
    Quaternion DesiredRotation() override;
    Vector3 DesiredPosition() override;

private:
    struct Stand {
        Vector3 centre;
        Quaternion heading;
        Vector3 Point(Vector3 offset) const { return centre + heading * offset; }
    };
    Stand FindStand() const;
    Vector3 PositionAt(const Stand& stand) const;
};

#pragma once

#include "base/Range.h"
#include "cameras/aiming/SnookerCameraBehaviour.h"
#include "table/BallTable.h"

// The eyes of somebody behind the cue. Lowered, they lean towards what the shot will hit; raised, they step
// back to the rail, and at last see the table from afar.
class HumanSnookerCamera : public SnookerCameraBehaviour {
public:
    // x to the side, y up, z back; of the point looked at, z ahead. At the standard height, then the lowest
    // and the raised one, then from afar.
    Vector3 cameraDisplace, viewDisplace;
    Vector3Range cameraDisplaceDelta, viewDisplaceDelta;
    Vector3 cameraDisplace3, cameraViewDisplace3;
    Vector3 cameraDisplaceClose, viewDisplaceClose; // lowest, when the aim ends before it meets anything
    float ballInfluence = 0;                        // 1 goes with the ball, 0 stays around the middle
    float aimInfluence = 0;                         // 1 turns with the aim
    float yOffsetFactorAngle = 1;
    float maxAngleChange = 0;       // degrees that it turns towards the path of a hit ball
    float maxMagnitude = 0;         // how much of the way to the hit it moves, when lowest,
    FloatRange cameraDistanceRange; // and no farther than this
    bool useOffsetAngle = false;    // rise with the cue
    float offsetAngleHeightMult = 1, offsetAngleMaxDistance = 1;
    bool useDifferentFov = false;
    FloatRange fovRange;                        // lowest and raised
    bool walkAroundWhenyOffsetPositive = false; // raised, it stands square to the rail
    Vector3 lookingDisplaceMult{1, 1, 1};       // of half the table, to the sides and ahead
    float minDistanceFromCue = 0;               // of the place at the rail
    Vector3Range y2OffsetRange;                 // it moves so far while looking around, low and high
    float angleOffset = 0;                      // degrees that it looks aside
    bool canLookSpin = true;

    FIELDS(HumanSnookerCamera, SnookerCameraBehaviour, cameraDisplace, viewDisplace, cameraDisplaceDelta,
           viewDisplaceDelta, cameraDisplace3, cameraViewDisplace3, cameraDisplaceClose, viewDisplaceClose,
           ballInfluence, aimInfluence, yOffsetFactorAngle, maxAngleChange, maxMagnitude, cameraDistanceRange,
           useOffsetAngle, offsetAngleHeightMult, offsetAngleMaxDistance, useDifferentFov, fovRange,
           walkAroundWhenyOffsetPositive, lookingDisplaceMult, minDistanceFromCue, y2OffsetRange, angleOffset,
           canLookSpin)

    std::shared_ptr<SnookerCameraBehaviour> Clone() const override {
        return std::make_shared<HumanSnookerCamera>(*this);
    }
    void Start(Camera& cam, AimedView* controller, bool instant) override;
    void Update() override;

protected:
    Quaternion DesiredRotation() override;
    Vector3 DesiredPosition() override;

private:
    struct PosRotParams {
        float aimAngle = 0;
        Vector3 pos, viewPos;      // what camera and view are placed around
        Vector3 displaceDirection; // ahead, for the camera
        Vector3 realObjectPos;     // what the shot will hit
        bool isTooFar = false;     // for the aim line
    };
    PosRotParams DesiredParams() const;
    PosRotParams ParamsForHeight() const;
    Vector3 PositionFor(const PosRotParams& p) const;
    Vector3 LookingAround(const PosRotParams& p, Vector3 eye) const;
    BallTable::CollisionPoint FindCollisionPointWithPlayer(Vector3 cueBallPos) const;
    Vector3 ForHeight(Vector3 standard, const Vector3Range& delta, Vector3 close, Vector3 afar,
                      bool isTooFar) const;
    const BallTable& table() const;
    float FovForHeight() const;
};

#pragma once

#include "cameras/aiming/SnookerCameraBehaviour.h"

struct TableConfig;

// From behind the cue ball up to a view of all pockets ahead.
class StrategicSnookerCamera : public SnookerCameraBehaviour {
public:
    float angle = 90;            // degrees that it looks down when raised
    float addPocketDistance = 0; // pockets are to be seen with so much around them
    float minDot = 0;            // pockets less ahead than this count the less
    Vector3 offset, lookOffset;  // behind the ball: x to the side, y up, z back
    float meanPosFactor = 0;     // how far it moves, raised, between the two balls
    FIELDS(StrategicSnookerCamera, SnookerCameraBehaviour, angle, addPocketDistance, minDot, offset,
           lookOffset, meanPosFactor)

    using Points = std::vector<Vector3>;
    struct AimResult {
        Vector3 position;
        Quaternion rotation;
    };
    AimResult GetAimResult();
    void FillTablePockets(Points& list, Vector3 pos, float dist) const;
    // Those behind come closer to the middle of the table.
    static void FillTablePocketsForward(Vector3 pos, Vector3 forward, const Points& pockets, Points& list,
                                        float minDot);

    std::shared_ptr<SnookerCameraBehaviour> Clone() const override {
        return std::make_shared<StrategicSnookerCamera>(*this);
    }
    void Start(Camera& cam, AimedView* controller, bool instant) override;
    void Update() override;

protected:
    Quaternion DesiredRotation() override { return GetAimResult().rotation; }
    Vector3 DesiredPosition() override { return GetAimResult().position; }

private:
    const TableConfig& Table() const;

    Points pockets, seenPockets; // kept, so that no frame allocates
};

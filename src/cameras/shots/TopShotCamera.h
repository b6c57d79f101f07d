#pragma once

#include "base/Range.h"
#include "cameras/TableFraming.h"
#include "cameras/shots/ShotCameraBehaviour.h"

class BallTable;
class PoolMatchUI;

// Shows the whole table from straight above while balls roll.
class TopShotCamera : public ShotCameraBehaviour {
public:
    using ProjectionType = TableFraming::ProjectionType;
    using Settings = TableFraming;

    bool useScaleRange = false;
    FloatRange yOffsetRange{0, 1}, scaleRange{1, 1};
    float scale = 1;
    float screenPadding = 0; // fraction of the screen
    ProjectionType projectionType = ProjectionType::OrthoOld;
    FIELDS(TopShotCamera, ShotCameraBehaviour, useScaleRange, yOffsetRange, scaleRange, scale, screenPadding,
           projectionType)

    Settings settings;

    // Fits the view to table and screen. Comes before each start.
    void Init(ShotCameraController& forController, const BallTable& table, const PoolMatchUI& ui);

    std::shared_ptr<ShotCameraBehaviour> Clone() const override {
        return std::make_shared<TopShotCamera>(*this);
    }
    void Update() override;
    Quaternion DesiredRotation() override { return settings.rot; }
    Vector3 DesiredPosition() override { return settings.pos; }
};

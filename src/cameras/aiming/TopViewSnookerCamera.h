#pragma once

#include "base/Range.h"
#include "cameras/TableFraming.h"
#include "cameras/aiming/SnookerCameraBehaviour.h"

class PoolPlayerBase;

// Shows the whole table from straight above, below the boards at the top of the screen.
class TopViewSnookerCamera : public SnookerCameraBehaviour {
public:
    using ProjectionType = TableFraming::ProjectionType;
    using Settings = TableFraming;

    bool useScaleRange = false; // see more of the room the higher the controller goes
    FloatRange yOffsetRange{0, 1}, scaleRange{1, 1};
    float scale = 1;
    float screenPadding = 0; // fraction of the screen
    ProjectionType projectionType = ProjectionType::OrthoOld;
    FIELDS(TopViewSnookerCamera, SnookerCameraBehaviour, useScaleRange, yOffsetRange, scaleRange, scale,
           screenPadding, projectionType)

    Ref<PoolPlayerBase> playerBase; // whose table it is, while no controller has started it
    Settings settings;              // since the start

    PoolPlayerBase* player() const;
    void SetPlayer(PoolPlayerBase* player);
    Settings GetCameraSizeSettingsForPerspective(PoolPlayerBase& player, float fov) const;
    Settings GetCameraSizeSettingsForOrthoNew(PoolPlayerBase& player) const;

    std::shared_ptr<SnookerCameraBehaviour> Clone() const override {
        return std::make_shared<TopViewSnookerCamera>(*this);
    }
    void Start(Camera& cam, AimedView* controller, bool instant) override;
    void Update() override;

private:
    TableFraming::Subject SubjectFor(const PoolPlayerBase& player) const;
};

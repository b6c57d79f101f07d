#pragma once

#include "cameras/aiming/PowerConfig.h"
#include "engine/core/Component.h"

class MeshRenderer;
class PoolCueProperties;
class PoolMatchUI;
class UISprite;

// While the power is set, a band stretches between the ball and the tip of the drawn-back cue, and trembles
// the more the harder the strike will be.
class CueRubberBandAiming : public Component {
public:
    Ref<SceneObject> cueContainer;        // of the cue's model
    Ref<UISprite> sprite;                 // the band: a tiled spring
    Ref<SceneObject> spinSprite;          // where it begins; none: at the struck ball
    std::vector<PowerConfig> powerConfig; // for tables whose cameras bring none
    // How wide it is at the tip: with the spin at the rim, and in the middle; and the part left at full
    // power.
    float minTopScaleSpin = 1, maxTopScaleSpin = 1;
    float minTopScalePowerRatio = 1;
    FIELDS(CueRubberBandAiming, Component, cueContainer, sprite, spinSprite, powerConfig, minTopScaleSpin,
           maxTopScaleSpin, minTopScalePowerRatio)

    Ref<PoolMatchUI> ui; // whose match it shows
    RubberBandSettings GetSettingsForPower(float power) const;

protected:
    void OnFrame(float seconds) override;
    int StepOrder() const override { return 10; } // after the seats have placed the cue

private:
    std::optional<Vector3> CueTip() const;
    void SetSprite(Vector3 tip, Vector3 begin, const PoolCueProperties& cue, bool isBreak);

    float tileOffsetOffset = 0, vibrationAngle = 0;
};

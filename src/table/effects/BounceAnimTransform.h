#pragma once

#include "base/Color.h"
#include "base/Range.h"
#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Ornament.h"

#include <string>

// Moves an object to and fro between two places, sizes, colours and transparencies, in game time. The colours
// are those of the renderer on its own object.
class BounceAnimTransform : public Component, public Ornament {
public:
    Ref<SceneObject> objectToBounce;
    std::string colorProperty = "_Color", alphaProperty = "_Alpha"; // of the material
    float duration = 1;                                             // one way, in seconds
    bool skipPosition = false, skipScale = false;
    Vector3 positionFrom, positionTo, scaleFrom{1, 1, 1}, scaleTo{1, 1, 1};
    bool enableAlpha = false, enableColour = false;
    float alphaFrom = 0, alphaTo = 0;
    float alphaMultiply = 1;
    Color colorFrom, colorTo;
    bool useTimeCurve = false;
    Curve timeCurve; // may overshoot
    bool stop = false;
    bool useInitialTimeRange = false; // so that copies run out of step
    FloatRange initialTimeRange;
    FIELDS(BounceAnimTransform, Component, objectToBounce, colorProperty, alphaProperty, duration,
           skipPosition, skipScale, positionFrom, positionTo, scaleFrom, scaleTo, enableAlpha, enableColour,
           alphaFrom, alphaTo, alphaMultiply, colorFrom, colorTo, useTimeCurve, timeCurve, stop,
           useInitialTimeRange, initialTimeRange)

    float time = 0;

    void SetToStart();
    void SetToEnd();
    void SetAlpha(float alpha);
    void SetColor(Color color);

protected:
    void OnEnabled() override;
    void OnFrame(float seconds) override;

private:
    void Show(float part);
};

#pragma once

#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Ornament.h"

class UISprite;

// A clock that ticks round: its sprite fills step by step, then empties from where it began. It says that
// something is on its way, not how far.
class TickProgressAnimation : public Component, public Ornament {
public:
    Ref<UISprite> widgetToFill, widgetToRotate;           // a filled sprite, and a pointer
    float desiredStartAngle = 0, desiredAngleChange = 60; // degrees; of each tick
    float desiredChangeTime = 0.5f, delayInterval = 0;    // seconds
    Curve curve;
    FIELDS(TickProgressAnimation, Component, widgetToFill, widgetToRotate, desiredStartAngle,
           desiredAngleChange, desiredChangeTime, delayInterval, curve)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    Routine Tick();
    void RenderVisualState(float turns) const;
};

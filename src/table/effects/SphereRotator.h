#pragma once

#include "base/Quaternion.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Turns a ball that something else moves, so that it seems to roll.
class SphereRotator : public Component {
public:
    float radius = 0.0277695f;
    FIELDS(SphereRotator, Component, radius)

protected:
    void OnEnabled() override;
    void OnDisabled() override { prevPosKnown = false; }
    void OnFrame(float seconds) override;

private:
    bool prevPosKnown = false;
    Vector3 prevPos;
    Quaternion prevRot;
};

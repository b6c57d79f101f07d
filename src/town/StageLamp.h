#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// The lantern beside a stage. It is lit once the player may play there.
class StageLamp : public Component {
public:
    Ref<SceneObject> light;
    float duration = 0.6f; // seconds until it burns
    FIELDS(StageLamp, Component, light, duration)

    void SetLit(bool isLit, bool isInstant);

private:
    void OnFrame(float seconds) override;
    bool isLit = false;
    float brightness = 0;
};

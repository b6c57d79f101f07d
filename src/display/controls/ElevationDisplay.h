#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Label;
class PoolMatchUI;

// How steep the cue stands, once it has to rise over something.
class ElevationDisplay : public Component {
public:
    Ref<SceneObject> container;
    Ref<Label> label;
    float flat = 5; // degrees: the butt of a cue that lies on the cushion is this high
    FIELDS(ElevationDisplay, Component, container, label, flat)

private:
    void OnLateFrame(float seconds) override;
    Ref<PoolMatchUI> ui;
};

#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Between looking round and aiming: shows what a tap leads to.
class StandUpButton : public Component {
public:
    Ref<SceneObject> aim, standUp;
    FIELDS(StandUpButton, Component, aim, standUp)

    void SetIsControllingLook(bool isControllingLook) const;
};

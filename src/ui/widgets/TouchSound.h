#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Pointer.h"

#include <string>

// Lets cards, tabs and other plain buttons be heard. It stands before the button, which may lead elsewhere.
class TouchSound : public Component, public PointerListener {
public:
    std::string sound = "tick";
    float volume = 1;
    Ref<SceneObject> lock; // while it is shown, a touch only knocks

    void OnClick() override;

    FIELDS(TouchSound, Component, sound, volume, lock)
};

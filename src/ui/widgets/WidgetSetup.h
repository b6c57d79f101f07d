#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <vector>

// How the parts of a screen stand before they are animated, to be brought back in one call.
class WidgetSetup : public Component {
public:
    struct Setup {
        Ref<SceneObject> transform;
        bool setVisible = false, isVisible = false;
        bool setScale = false;
        Vector3 scale;
        bool setPosition = false;
        Vector3 position;
        bool setAlpha = false;
        float alpha = 0;
        FIELDS(Setup, NoBase, transform, setVisible, isVisible, setScale, scale, setPosition, position,
               setAlpha, alpha)

        void Set() const;
        void InitializeFromCurrentState(); // what is to be set stays as it is chosen
    };
    std::vector<Setup> setups;

    void SetToPositions() const;
    void InitializeFromCurrentState();

    FIELDS(WidgetSetup, Component, setups)
};

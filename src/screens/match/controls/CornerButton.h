#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Keeps a button in an upper corner, and below the boards where these leave no room beside them.
class CornerButton : public Component {
public:
    float neededWidth = 992;    // of what the button is anchored to, for a place beside the boards
    float top = -4, below = 92; // distance to its upper edge
    FIELDS(CornerButton, Component, neededWidth, top, below)

private:
    void OnEnabled() override { OnFrame(0); }
    void OnFrame(float seconds) override;
};

#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Keeps a button in an upper corner, and below the boards where these leave no room beside them.
class CornerButton : public Component {
public:
    static constexpr float besideBoards = 992;
    float neededWidth = besideBoards; // of what the button is anchored to, for a place beside the boards
    float top = -4, below = 92;       // distance to its upper edge
    float secondsBelow = 0;           // then it no longer lies over the balls there; 0: it stays
    FIELDS(CornerButton, Component, neededWidth, top, below, secondsBelow)

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;
    float shown = 0; // seconds
};

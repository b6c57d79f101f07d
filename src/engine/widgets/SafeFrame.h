#pragma once

#include "engine/widgets/Box.h"

// Keeps the widget or panel on its object as far from the screen's edges as a thumb and a notch want: what is
// anchored to it stands clear of both.
class SafeFrame : public Component {
public:
    float margin = 24; // from the edge of the screen
    float gap = 8;     // from the edge of the safe area, where that is further in

    void Fit(); // the root asks for it when the screen has changed

    FIELDS(SafeFrame, Component, margin, gap)

private:
    void OnEnabled() override { Fit(); }
    void OnMovedInTree() override { Fit(); }
};

#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class UISprite;
class Widget;

// Rounds both ends of a ring that its sprite fills in part, clockwise from the top.
class RoundRingEnds : public Component {
public:
    Ref<Widget> start, end;   // dots as wide as the ring's line
    float thickness = 0.068f; // of the line, in parts of the sprite's width

    FIELDS(RoundRingEnds, Component, start, end, thickness)

private:
    void OnLateFrame(float seconds) override;
};

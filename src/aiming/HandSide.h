#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Stands on the other side of the screen for players who use the left hand: a widget by its anchors, all else
// by its place.
class HandSide : public Component {
public:
    FIELDS(HandSide, Component)

    bool isNeeded = true; // or it stays where it is for all hands

private:
    void OnEnabled() override { TakeSide(); }
    void OnFrame(float) override;
    void TakeSide();
    bool isMirrored = false;
};

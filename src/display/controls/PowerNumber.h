#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Label;
class UICueStrength;
class UIStyledItem;
class Widget;

// The power in figures, beside the thumb that pulls the cue and never under it.
class PowerNumber : public Component {
public:
    Ref<UICueStrength> strength;
    Ref<Widget> cue; // its upper end is the tip, and the number stands beside it
    Ref<Widget> tag;
    Ref<Label> number;
    Ref<UIStyledItem> style;
    float hard = 0.85f; // from here on it warns
    FIELDS(PowerNumber, Component, strength, cue, tag, number, style, hard)

private:
    void OnLateFrame(float seconds) override;
};

#pragma once

#include "base/Color.h"
#include "engine/data/Fields.h"

#include <vector>

// The colours of a turn's clock: the fuller it is, the later the band. Some blink.
struct TimerColors {
    struct ColorDef {
        float maxFill = 0;
        Color mainColor, blinkColor;
        bool shouldBlink = false;
        float blinkDuration = 0;
        FIELDS(ColorDef, NoBase, maxFill, mainColor, blinkColor, shouldBlink, blinkDuration)
    };
    static Color GetColor(const std::vector<ColorDef>& colors, float fill, float time);
};

#pragma once

#include "base/Color.h"

// The haze that swallows what is far away. The running scene has one.
struct Fog {
    bool isOn = true;
    Color color{0.0125f, 0.0080f, 0.0070f, 1}; // as light, not as displayed
    float density = 0.05f;                     // half is gone after 0.83 / density metres

    static Fog& Current() {
        static Fog fog;
        return fog;
    }
};

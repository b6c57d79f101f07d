#pragma once

#include "engine/core/GameClock.h"
#include "engine/core/PerGame.h"

#include <algorithm>

// A second scale on top of game time that never stands still.
class KoruGameTime {
public:
    static constexpr float minTimescale = 0.02f;

    static void SetGameTimescale(float value) { scale->value = std::max(minTimescale, value); }
    static float deltaTime() { return GameClock::Current().Delta() * scale->value; }

private:
    struct Scale {
        float value = 1;
    };
    static inline PerGame<Scale> scale;
};

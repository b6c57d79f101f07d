#pragma once

#include "engine/core/GameClock.h"

// Time that runs on while the game is slowed or stopped. All values stay the same within a frame.
class RealTime {
public:
    static float time() { return GameClock::Current().RealTime(); }
    // After a pause only the time since the resume.
    static float deltaTime() { return GameClock::Current().RealDelta(); }
    // With the whole pause: for turn clocks, which do not stop because a player looks away.
    static float deltaTimeIgnoreApplicationPause() { return GameClock::Current().RealDeltaWithPause(); }
    static Ticks frameDateTime() { return GameClock::Current().FrameUtc(); } // UTC
};

#include "ai/FrameBudget.h"

#include "engine/core/GameClock.h"

bool FrameBudget::IsSpent() {
    const GameClock& clock = GameClock::Current();
    const double now = clock.SteadySeconds();
    if (frame != clock.FrameCount()) {
        frame = clock.FrameCount();
        start = now;
    }
    return now - start > seconds;
}

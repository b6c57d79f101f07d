#include "ai/FrameBudget.h"

#include "engine/core/Application.h"

#include <algorithm>

bool FrameBudget::IsSpent() {
    const GameClock& clock = GameClock::Current();
    const double now = clock.SteadySeconds();
    if (frame != clock.FrameCount()) {
        if (Application::Exists()) Application::Current().StayAwake(0.1); // for the next frame, soon
        frame = clock.FrameCount();
        start = now;
        available = seconds * std::min(1.0, 60.0 * clock.RealDelta());
    }
    return now - start > available;
}

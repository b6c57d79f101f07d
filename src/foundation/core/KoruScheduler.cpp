#include "foundation/core/KoruScheduler.h"

void KoruScheduler::AddListener(ActionTrigger action, Ticks triggerTime) {
    listeners.push_back({triggerTime, std::move(action)});
}

// From the last one back, so that what an action adds waits for the next frame.
void KoruScheduler::OnFrame(float) {
    const Ticks now = GameClock::Current().LocalNow();
    for (size_t i = listeners.size(); i-- > 0;) {
        if (listeners[i].triggerTime > now) continue;
        const ActionTrigger action = std::move(listeners[i].actionTrigger);
        listeners.erase(listeners.begin() + static_cast<std::ptrdiff_t>(i));
        if (action) Guarded("scheduled action", typeid(*this), action);
    }
}

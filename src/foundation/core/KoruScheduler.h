#pragma once

#include "foundation/core/BehaviourSingleton.h"

// Calls actions once when the local wall clock has reached their time.
class KoruScheduler : public BehaviourSingleton<KoruScheduler> {
public:
    using ActionTrigger = std::function<void()>;
    void AddListener(ActionTrigger action, Ticks triggerTime);

private:
    void OnFrame(float seconds) override;

    struct ScheduleListener {
        Ticks triggerTime;
        ActionTrigger actionTrigger;
    };
    std::vector<ScheduleListener> listeners;
};

#pragma once

#include "engine/core/Component.h"

#include <functional>

// Short forms that any component may use.
class BehaviourExtensions {
public:
    // After so many seconds of game time, as long as the component is active. At once, and without a routine,
    // when the time is 0.
    static RoutineHandle WaitAndExecute(Component& component, float time, std::function<void()> action);
    static Routine DoWaitAndExecute(float time, std::function<void()> action);
};

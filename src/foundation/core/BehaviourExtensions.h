#pragma once

#include "engine/core/Component.h"

#include <functional>

class Transform;

// Short forms that any component may use.
class BehaviourExtensions {
public:
    static void ResetTransformation(Transform& transform);      // to the origin of the world
    static void ResetTransformationLocal(Transform& transform); // to that of its parent

    // After so many seconds of game time, as long as the component is active. At once, and without a routine,
    // when the time is 0.
    static RoutineHandle WaitAndExecute(Component& component, float time, std::function<void()> action);
    static Routine DoWaitAndExecute(float time, std::function<void()> action);
};

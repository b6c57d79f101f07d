/*
 * Runs the action on the spot for a time of zero or less, otherwise from a routine on the
 * component; an empty action is skipped.
 */
#include "foundation/core/BehaviourExtensions.h"

RoutineHandle BehaviourExtensions::WaitAndExecute(Component& component, float time,
                                                  std::function<void()> action) {
    if (time > 0) return component.Start(DoWaitAndExecute(time, std::move(action)));
    if (action) action();
    return {};
}

Routine BehaviourExtensions::DoWaitAndExecute(float time, std::function<void()> action) {
    co_await Seconds{time};
    if (action) action();
}

#include "foundation/core/BehaviourExtensions.h"

#include "engine/core/Transform.h"

void BehaviourExtensions::ResetTransformation(Transform& transform) {
    transform.SetPosition({});
    transform.SetLocalRotation({});
    transform.SetLocalScale({1, 1, 1});
}

void BehaviourExtensions::ResetTransformationLocal(Transform& transform) {
    transform.SetLocalPosition({});
    transform.SetLocalRotation({});
    transform.SetLocalScale({1, 1, 1});
}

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

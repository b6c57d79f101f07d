#include "engine/widgets/SpringMover.h"

#include "engine/core/GameClock.h"
#include "engine/core/SceneObject.h"

#include <algorithm>
#include <cmath>

DESCRIBED(SpringMover)

namespace {
constexpr float near = 0.1f;      // from here it lands exactly
constexpr float longestFrame = 1; // second
} // namespace

SpringMover& SpringMover::Begin(SceneObject& object, Vector3 target, float strength) {
    SpringMover* mover = object.Get<SpringMover>();
    if (!mover) mover = &object.Add<SpringMover>();
    mover->target = target;
    mover->strength = strength;
    mover->SetOn(true);
    return *mover;
}

void SpringMover::OnFrame(float) {
    const float milliseconds = 1000 * std::min(GameClock::Current().RealDelta(), longestFrame);
    const float left = std::pow(std::max(0.0f, 1 - strength * 0.001f), milliseconds);
    const Vector3 way = (GetTransform().LocalPosition() - target) * left;
    const bool hasArrived = way.SqrMagnitude() < near * near;
    GetTransform().SetLocalPosition(hasArrived ? target : target + way);
    if (!hasArrived) return;
    SetOn(false);
    onFinished();
}

/*
 * Moves its object between a displaced place and a target by a time that runs from 0 to 1 and
 * back. Each arrival starts a pulse as a routine of its own, while the glide goes on. The target's
 * position is read anew each frame, so a moving target is followed.
 */
#include "ui/guidance/PointTo.h"

#include "base/MathEx.h"
#include "engine/widgets/Tween.h"
#include "foundation/core/RealTime.h"
#include "ui/tools/UITools.h"

DESCRIBED(PointTo)

void PointTo::StartPointing(SceneObject& target, Vector3 displacement) {
    Owner().SetActive(true);
    UITools::SetActive(pointer, true);
    UITools::SetAlpha(pointer, 0);
    pointToTransform = &target;
    displaceWorld = displacement;
    time = 0;
    direction = 1;
    UpdatePoint();
}

void PointTo::Hide() {
    Owner().SetActive(false);
    UITools::SetActive(pointer, false);
}

void PointTo::OnFrame(float) {
    time += RealTime::deltaTime() * static_cast<float>(direction);
    // Time may still be above 1 in the next frame; the test of the direction keeps a second pulse
    // from starting then.
    if (time > 1 && direction > 0) {
        direction = -1;
        Start(ActivatePointer());
    } else if (time < 0) {
        direction = 1;
    }
    UpdatePoint();
}

void PointTo::UpdatePoint() {
    if (!pointToTransform) return Hide();
    const Vector3 target = pointToTransform->transform.Position();
    // At time 0 the whole displacement is added, at 1 none of it.
    GetTransform().SetPosition(target + displaceWorld * (1 - Clamp01(MathEx::Hermite(Clamp01(time)))));
    if (pointer) pointer->GetTransform().SetPosition(target);
}

Routine PointTo::ActivatePointer() {
    constexpr float duration = 0.5f;
    if (!pointer) co_return;
    UITools::SetAlpha(pointer, 0.5f);
    UITools::SetScale(pointer, 1);
    BeginTween<ScaleTween>(pointer->Owner(), duration, Vector3{4, 4, 1});
    BeginTween<AlphaTween>(pointer->Owner(), duration, 0.0f);
    co_await RealSeconds{duration};
    UITools::SetScale(pointer, 1);
    UITools::SetAlpha(pointer, 0);
}

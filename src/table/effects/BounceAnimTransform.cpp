/*
 * Drives a to-and-fro animation from one running time, which each frame turns into a part between
 * 0 and 1 and blends every enabled property by it. Jumping to an end sets the time as well, so
 * that the motion goes on from there.
 */
#include "table/effects/BounceAnimTransform.h"

#include "engine/render/MeshRenderer.h"

DESCRIBED(BounceAnimTransform)

void BounceAnimTransform::OnEnabled() {
    if (useInitialTimeRange) time = initialTimeRange.Random(Chance::Looks());
}

void BounceAnimTransform::OnFrame(float seconds) {
    if (stop) return;
    time += seconds;
    // With duration 2, time 3 is halfway back: 1 / 2 = 0.5. A duration of zero rests at the start.
    const float part = duration > 0 ? PingPong(time, duration) / duration : 0;
    Show(useTimeCurve ? timeCurve(part) : part);
}

void BounceAnimTransform::SetToStart() {
    if (!objectToBounce) return;
    Show(0);
    time = 0;
}

void BounceAnimTransform::SetToEnd() {
    if (!objectToBounce) return;
    Show(1);
    time = duration;
}

void BounceAnimTransform::Show(float part) {
    if (objectToBounce && !skipPosition)
        objectToBounce->transform.SetLocalPosition(LerpUnclamped(positionFrom, positionTo, part));
    if (objectToBounce && !skipScale)
        objectToBounce->transform.SetLocalScale(LerpUnclamped(scaleFrom, scaleTo, part));
    // Place and size may follow a curve past its ends; colour is held within them.
    if (enableColour) SetColor(Lerp(colorFrom, colorTo, Clamp01(part)));
    if (enableAlpha) SetAlpha(Lerp(alphaFrom, alphaTo, part));
}

void BounceAnimTransform::SetAlpha(float alpha) {
    const auto renderer = Get<MeshRenderer>();
    Material* material = renderer ? renderer->GetMaterial() : nullptr;
    if (material && material->Has(alphaProperty)) material->Set(alphaProperty, alphaMultiply * alpha);
}

void BounceAnimTransform::SetColor(Color color) {
    const auto renderer = Get<MeshRenderer>();
    Material* material = renderer ? renderer->GetMaterial() : nullptr;
    if (material && material->Has(colorProperty)) material->Set(colorProperty, color);
}

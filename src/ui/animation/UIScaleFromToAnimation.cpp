/*
 * Scales the target between two sizes taken once in Begin, before any delay, so that later changes
 * to the reference objects do not disturb the run.
 */
#include "ui/animation/UIScaleFromToAnimation.h"

#include "base/Vector3Ex.h"

DESCRIBED(UIScaleFromToAnimation)

Vector3 UIScaleFromToAnimation::startScale() const {
    return useTransformFrom && TransformScaleFrom ? TransformScaleFrom->transform.LocalScale() : scaleFrom;
}

Vector3 UIScaleFromToAnimation::endScale() const {
    return useTransformTo && TransformScaleTo ? TransformScaleTo->transform.LocalScale() : scaleTo;
}

Vector3 UIScaleFromToAnimation::MaxScale() const {
    if (!useCurve) return Vector3Ex::Max(startScale(), endScale());
    Vector3 most;
    // Looks at the scale at each key: between 1 and 2, key values of 0, 1.2 and 1 give 2.2 as the
    // largest.
    for (const Curve::Key& key : curve.keys)
        most = Vector3Ex::Max(most, LerpUnclamped(startScale(), endScale(), curve(key.time)));
    return most;
}

void UIScaleFromToAnimation::Begin() {
    start = useCurrentValueForStart || useFirstFrame ? Target().transform.LocalScale() : startScale();
    end = endScale();
}

void UIScaleFromToAnimation::ShowStart() {
    if (!useFirstFrame) Target().transform.SetLocalScale(start);
}

void UIScaleFromToAnimation::Show(float t) {
    // Only the time is clamped; the curve's own value may still overshoot the end.
    Target().transform.SetLocalScale(LerpUnclamped(start, end, OnCurve(Clamp01(t))));
}

void UIScaleFromToAnimation::ShowEnd() {
    if (!useLastFrame) Target().transform.SetLocalScale(end);
}

/*
 * Computes a position and a look-at point along a path of timed control points. TransformForTime
 * finds the two controls around a time, turns the time into a share of that segment, and evaluates
 * one Bezier curve for the position and another for the look-at point. The controls must be sorted
 * by `t`, since they are found by binary search.
 */
#include "foundation/core/SplinePath.h"

#include "foundation/core/Bezier.h"

#include <algorithm>

Vector3 SplinePath::SplineControlPoint::Lerp(const SplineControlPoint& a, const SplineControlPoint& b,
                                             float t) {
    // Time runs through a curve of its own before the place is computed, which gives easing.
    // `c1Time` is an offset from the segment's end: -0.25 puts that handle at 0.75.
    const float warped = Bezier::Lerp(0.0f, a.c2Time, 1 + b.c1Time, 1.0f, t);
    return Bezier::Lerp(a.pos, a.c2Absolute(), b.c1Absolute(), b.pos, warped);
}

Vector3 SplinePath::SplineControlPoint::Velocity(const SplineControlPoint& a, const SplineControlPoint& b,
                                                 float t) {
    return Bezier::LerpDerivative(a.pos, a.c2Absolute(), b.c1Absolute(), b.pos, t);
}

// Finds the handle opposite to `given`. For given (2,0,0) and another handle of length 3, Mirrored
// yields (-2,0,0), Aligned (-3,0,0), and Free leaves the other as it is.
Vector3 SplinePath::SplineControlPoint::EnforceModeCounterpart(Vector3 given, Vector3 other) const {
    switch (mode) {
    case ControlPointMode::Mirrored:
        return -given;
    case ControlPointMode::Aligned:
        return -given.Normalized() * other.Magnitude();
    case ControlPointMode::Free:
        break;
    }
    return other;
}

const SplinePath::SplineControlTransform* SplinePath::GetControl(int index) const {
    return index >= 0 && index < static_cast<int>(controls.size()) ? &controls[static_cast<size_t>(index)]
                                                                   : nullptr;
}

SplinePath::SplineTransform SplinePath::TransformForTime(float time) const {
    if (controls.empty()) return {};
    const auto after =
        std::ranges::upper_bound(controls, time, {}, &SplineControlTransform::t) - controls.begin();
    // With controls at 0, 1 and 2, time 1.5 starts at index 1. Time 5 does as well, because the
    // last control can only end a segment.
    const int last = static_cast<int>(controls.size()) - 1,
              start = Clamp(static_cast<int>(after) - 1, 0, last - 1);
    // These bounds let a single control serve as both ends.
    const SplineControlTransform &a = *GetControl(std::max(start, 0)),
                                 &b = *GetControl(std::min(start + 1, last));
    const float t = InverseLerp(a.t, b.t, time);
    return {SplineControlPoint::Lerp(a.pos, b.pos, t), SplineControlPoint::Lerp(a.lookAt, b.lookAt, t),
            SplineControlPoint::Velocity(a.pos, b.pos, t),
            SplineControlPoint::Velocity(a.lookAt, b.lookAt, t)};
}

void SplinePath::SetTransformForTime(Transform* transform, float time) const {
    if (!transform) return;
    const SplineTransform place = TransformForTime(time);
    // The position comes first, as the direction to the look-at point depends on it.
    transform->SetPosition(place.pos);
    transform->LookAt(place.lookAtPos);
}

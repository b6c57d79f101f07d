#include "foundation/core/SplineVector3.h"

#include <algorithm>

int SplineVector3::ClosestIndexBeforeTime(float time) const {
    if (isDeltaTimeBetweenAllSplinePointsConstant && pointsCount() >= 2) {
        const float index = std::floor((time - points[0].time) / (points[1].time - points[0].time));
        return static_cast<int>(Clamp(index, 0.0f, static_cast<float>(pointsCount() - 1)));
    }
    return static_cast<int>(std::ranges::upper_bound(points, time, {}, &SplinePoint::time) - points.begin()) -
           1;
}

Vector3 SplineVector3::ValueAtTime(float time) const {
    if (points.empty()) return {};
    const int i = ClosestIndexBeforeTime(time);
    const SplinePoint &a = At(i), &b = At(i + 1);
    return Vector3Ex::CatmullRomLerp(At(i - 1).value, a.value, b.value, At(i + 2).value,
                                     InverseLerp(a.time, b.time, time));
}

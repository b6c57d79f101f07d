/*
 * Reads a height from curves, with straight lines between their points. GetHeight finds the two
 * ranges around a length and blends their heights at the distance. The search needs sorted lists,
 * curve upwards by distance and aimRanges by aimLen.
 */
#include "ai/AimingDefinition.h"

#include "aiming/AimingPressureConfig.h"
#include "base/MathEx.h"

#include <algorithm>

float AimRange::HeightForDistance(float distance) const {
    if (curve.empty()) return 0;
    const AimCurve &first = curve.front(), &last = curve.back();
    if (curve.size() == 1 || distance <= first.distance)
        return Lerp(0, first.height, InverseLerp(0, MathEx::Max(0.0f, first.distance), distance));
    if (distance >= last.distance) return last.height;
    // The checks above leave a distance between the first and the last point, so both neighbours
    // exist. Points (2, 0.4) and (4, 0.8) give 0.6 at 3.
    const auto above = std::ranges::upper_bound(curve, distance, {}, &AimCurve::distance);
    const AimCurve& below = *(above - 1);
    return Lerp(below.height, above->height, InverseLerp(below.distance, above->distance, distance));
}

float AimingDefinition::GetHeight(float length, float distance) const {
    if (aimRanges.empty()) return 0;
    if (aimRanges.size() == 1 || length <= aimRanges.front().aimLen)
        return aimRanges.front().HeightForDistance(distance);
    if (length >= aimRanges.back().aimLen) return aimRanges.back().HeightForDistance(distance);
    const auto above = std::ranges::upper_bound(aimRanges, length, {}, &AimRange::aimLen);
    const AimRange& below = *(above - 1);
    // For aimLen 1 and 3, a length of 1.5 lies a quarter of the way: heights 0.2 and 0.6 give 0.3.
    return Lerp(below.HeightForDistance(distance), above->HeightForDistance(distance),
                InverseLerp(below.aimLen, above->aimLen, length));
}

float AimingDefinition::GetHeight(float cueToObjectDistance, const AimingPressureParams& pressureParams,
                                  float length, float distance) const {
    // Up to AimLineMaxLen nothing is added; beyond it the error curve is read at the excess.
    const float beyond = cueToObjectDistance - pressureParams.AimLineMaxLen;
    return GetHeight(length, distance) + (beyond > 0 ? cueAimRangeError.HeightForDistance(beyond) : 0);
}

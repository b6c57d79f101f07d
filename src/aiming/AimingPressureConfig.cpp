/*
 * Finds the aiming help for a pressure by searching the ordered points of the first config for its
 * two neighbours and blending them; without configs or points all values are zero.
 */
#include "aiming/AimingPressureConfig.h"

#include "base/Vector.h"

#include <algorithm>

DESCRIBED(AimingPressureConfig)

AimingPressureParams AimingPressureParams::Lerp(const AimingPressureParams& a, const AimingPressureParams& b,
                                                float t) {
    // A blend belongs to no single point, so its pressure is left at 0.
    return {0,
            ::Lerp(a.AimLineMaxLen, b.AimLineMaxLen, t),
            ::Lerp(a.ForwardAimMaxLen, b.ForwardAimMaxLen, t),
            ::Lerp(a.CueVisualizationMaxLen, b.CueVisualizationMaxLen, t),
            ::Lerp(a.SpreadMaxLen, b.SpreadMaxLen, t),
            ::Lerp(a.minPowerShake, b.minPowerShake, t),
            ::Lerp(a.shakeAmplitude, b.shakeAmplitude, t)};
}

AimingPressureParams PressureConfig::ParamsForPressure(float pressure) const {
    if (points.empty()) return {};
    const auto above = std::ranges::find_if(
        points, [pressure](const AimingPressurePoint& point) { return point.pressure >= pressure; });
    // Beyond the last point its values hold; before the first, the first's do.
    if (above == points.end()) return points.back();
    if (above == points.begin()) return AimingPressureParams::Lerp(*above, *above, 0);
    const AimingPressurePoint& below = *(above - 1);
    // Between points at 0.2 and 0.6, a pressure of 0.3 takes a quarter of the upper one.
    return AimingPressureParams::Lerp(below, *above, InverseLerp(below.pressure, above->pressure, pressure));
}

AimingPressureParams AimingPressureConfig::GetParamsForPressure(float atPressure) const {
    return configList.empty() ? AimingPressureParams{} : configList.front().ParamsForPressure(atPressure);
}

/*
 * Finds how the band and the cue look at a given power by blending the two configured points
 * around it.
 */
#include "cameras/aiming/PowerConfig.h"

#include "base/Vector.h"

#include <algorithm>

RubberBandSettings RubberBandSettings::Lerp(const RubberBandSettings& a, const RubberBandSettings& b,
                                            float n) {
    // The leading colons are needed because the member Lerp hides the global ones. The values
    // follow the order of the fields.
    return {::Lerp(a.color, b.color, n),
            ::Lerp(a.uvSpeed, b.uvSpeed, n),
            ::Lerp(a.vibrationAmplitude, b.vibrationAmplitude, n),
            ::Lerp(a.vibrationFrequency, b.vibrationFrequency, n),
            ::Lerp(a.springStrength, b.springStrength, n),
            ::Lerp(a.cueDisplace, b.cueDisplace, n),
            ::Lerp(a.cameraDisplace, b.cameraDisplace, n),
            ::Lerp(a.cueStrengthHeight, b.cueStrengthHeight, n)};
}

RubberBandSettings PowerConfig::GetSettingsForPower(const std::vector<PowerConfig>& points, float power) {
    if (points.empty()) return {};
    auto upper = std::ranges::find_if(points, [power](const PowerConfig& p) { return p.power >= power; });
    if (upper == points.end()) upper--;
    // For points at 0.2 and 0.6, a power of 0.5 blends three quarters of the way. At or below the
    // first point both ends are that point.
    const auto lower = upper == points.begin() ? upper : upper - 1;
    return RubberBandSettings::Lerp(*lower, *upper, InverseLerp(lower->power, upper->power, power));
}

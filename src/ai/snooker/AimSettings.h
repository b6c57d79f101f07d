#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"

// A strike as a seat intends it, and as it shows it.
struct AimSettings {
    float power = 0.5f, angle = 0; // 0 to 1; degrees
    Vector3 spin;

    static AimSettings Lerp(const AimSettings& from, const AimSettings& to, float t) {
        t = Clamp01(t);
        return {::Lerp(from.power, to.power, t), LerpAngle(from.angle, to.angle, t),
                ::Lerp(from.spin, to.spin, t)};
    }
};

#pragma once

#include "base/Vector.h"

// Cubic curves from p0 to p3, drawn towards p1 and p2 on the way. t is clamped to 0..1.
class Bezier {
public:
    template<class T> static constexpr T Lerp(T p0, T p1, T p2, T p3, float t) {
        t = Clamp01(t);
        const float s = 1 - t;
        return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
    }
    static constexpr Vector3 LerpDerivative(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
        t = Clamp01(t);
        const float s = 1 - t;
        return (p1 - p0) * (3 * s * s) + (p2 - p1) * (6 * s * t) + (p3 - p2) * (3 * t * t);
    }
};

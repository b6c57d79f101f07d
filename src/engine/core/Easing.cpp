#include "engine/core/Easing.h"

#include "base/MathEx.h"

#include <cmath>

using MathEx::pi;

namespace {

// Swings twice around the end and comes to rest there.
float Spring(float t) { return 1 - std::cos(t * pi * 3.5f) * (1 - t) * (1 - t); }

// Three rebounds, each a parabola that touches 1.
float BounceOut(float t) {
    constexpr float gravity = 7.5625f, unit = 1 / 2.75f;
    struct Rebound {
        float until, centre, floor;
    };
    constexpr Rebound rebounds[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}};
    for (const Rebound r : rebounds)
        if (t < r.until * unit) return gravity * (t - r.centre * unit) * (t - r.centre * unit) + r.floor;
    const float last = t - 2.625f * unit;
    return gravity * last * last + 0.984375f;
}

// Each family is given by the way in; the way out mirrors it, and in-out joins two halves.
float In(int family, float t) {
    switch (family) {
    case 0:
        return t * t;
    case 1:
        return t * t * t;
    case 2:
        return t * t * t * t;
    case 3:
        return t * t * t * t * t;
    case 4:
        return 1 - std::cos(t * pi / 2);
    case 5:
        return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case 6:
        return 1 - std::sqrt(std::fmax(0.0f, 1 - t * t));
    case 7:
        return 1 - BounceOut(1 - t);
    case 8:
        return t * t * (2.70158f * t - 1.70158f);
    default:
        if (t <= 0) return 0;
        if (t >= 1) return t;
        return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f);
    }
}

float Shape(Easing easing, float t) {
    if (easing == Easing::Linear) return t;
    if (easing == Easing::Spring) return Spring(t);
    const int number = static_cast<int>(easing);
    const int index = number < 21 ? number : number - 2;
    const int family = index / 3;
    switch (index % 3) {
    case 0:
        return In(family, t);
    case 1:
        return 1 - In(family, 1 - t);
    default:
        return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
    }
}

} // namespace

float Ease(Easing easing, float start, float end, float t) {
    return start + (end - start) * Shape(easing, t);
}

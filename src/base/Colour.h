/*
 * Float colours that can be built at compile time: from a packed number or from four channels,
 * then tinted by products or blended by Lerp. Channels are not clamped here, so a product or a
 * hand-made value may leave 0 to 1.
 */
#pragma once

#include "base/Vector.h"

#include <cstdint>

// Red, green, blue and alpha, each 0 to 1.
struct Colour {
    float r = 0, g = 0, b = 0, a = 1;

    // From "0xRRGGBB", as a designer writes it.
    static constexpr Colour Hex(uint32_t rgb, float alpha = 1) {
        // Bits above the lowest 24 are masked off: 0xFF8000 gives r = 255/255 = 1, g = 128/255,
        // about 0.502, and b = 0.
        return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
                static_cast<float>(rgb & 255) / 255, alpha};
    }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    friend constexpr Colour operator*(Colour c, Colour d) {
        return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a};
    }
    friend constexpr bool operator==(Colour c, Colour d) = default;
};

constexpr Colour Lerp(Colour from, Colour to, float t) {
    t = Clamp01(t);
    return {LerpUnclamped(from.r, to.r, t), LerpUnclamped(from.g, to.g, t), LerpUnclamped(from.b, to.b, t),
            LerpUnclamped(from.a, to.a, t)};
}

namespace Colours {
inline constexpr Colour white{1, 1, 1, 1};
inline constexpr Colour grey{0.5f, 0.5f, 0.5f, 1};
inline constexpr Colour black{0, 0, 0, 1};
inline constexpr Colour clear{0, 0, 0, 0};
} // namespace Colours

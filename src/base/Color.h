#pragma once

#include "base/Vector.h"

#include <cstdint>
#include <optional>
#include <string_view>

// Four channels of 8 bits, as vertices and pictures hold them.
struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    friend constexpr bool operator==(Color32, Color32) = default;
};

// A colour with channels of 0 to 1, not premultiplied unless somebody says so.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    friend constexpr Color operator*(Color x, Color y) {
        return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
    }
    friend constexpr Color operator*(Color c, float s) { return {c.r * s, c.g * s, c.b * s, c.a * s}; }
    friend constexpr Color operator+(Color x, Color y) {
        return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a};
    }
    // Equal means that no screen could show the difference.
    friend constexpr bool operator==(Color x, Color y) {
        const float r = x.r - y.r, g = x.g - y.g, b = x.b - y.b, a = x.a - y.a;
        return r * r + g * g + b * b + a * a < 9.99999944e-11f;
    }

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // Each channel clamped, then rounded to the nearest step.
    constexpr Color32 ToBytes() const {
        const auto channel = [](float v) { return static_cast<uint8_t>(Clamp01(v) * 255 + 0.5f); };
        return {channel(r), channel(g), channel(b), channel(a)};
    }

    // Six hexadecimal digits, or eight with alpha, with or without "#"; otherwise none.
    static constexpr std::optional<Color> FromHex(std::string_view text) {
        if (text.starts_with('#')) text.remove_prefix(1);
        if (text.size() != 6 && text.size() != 8) return {};
        unsigned value = text.size() == 6 ? 0xff : 0;
        for (size_t i = text.size(); i-- > 0;) {
            const char c = text[i];
            const int digit = c >= '0' && c <= '9'   ? c - '0'
                              : c >= 'a' && c <= 'f' ? c - 'a' + 10
                              : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                                     : -1;
            if (digit < 0) return {};
            value |= static_cast<unsigned>(digit) << (4 * (7 - i));
        }
        const auto channel = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
        return Color{channel(24), channel(16), channel(8), channel(0)};
    }
};

constexpr Color Lerp(Color a, Color b, float t) { return a + (b + a * -1.0f) * Clamp01(t); }

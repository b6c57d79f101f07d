#include "engine/core/Noise.h"

#include "base/Vector.h"

#include <cstdint>
#include <numbers>

namespace {

// The slope at a corner of the grid along the way to the point, in one of 8 directions chosen by the corner.
float Slope(int cornerX, int cornerY, float x, float y) {
    uint32_t mix =
        static_cast<uint32_t>(cornerX) * 0x8DA6B343u ^ static_cast<uint32_t>(cornerY) * 0xD8163841u;
    mix = (mix ^ mix >> 15) * 0x2C1B3C6Du;
    mix = (mix ^ mix >> 12) * 0x297A2D39u;
    constexpr float diagonal = std::numbers::sqrt2_v<float> / 2;
    constexpr Vector2 directions[] = {{1, 0},  {diagonal, diagonal},   {0, 1},  {-diagonal, diagonal},
                                      {-1, 0}, {-diagonal, -diagonal}, {0, -1}, {diagonal, -diagonal}};
    return Dot(directions[mix >> 29], Vector2{x, y});
}

float Smooth(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

} // namespace

float PerlinNoise(float x, float y) {
    const float left = std::floor(x), bottom = std::floor(y);
    const int cornerX = static_cast<int>(left), cornerY = static_cast<int>(bottom);
    const float u = x - left, v = y - bottom;
    const float low =
        LerpUnclamped(Slope(cornerX, cornerY, u, v), Slope(cornerX + 1, cornerY, u - 1, v), Smooth(u));
    const float high = LerpUnclamped(Slope(cornerX, cornerY + 1, u, v - 1),
                                     Slope(cornerX + 1, cornerY + 1, u - 1, v - 1), Smooth(u));
    // Two dimensions reach at most half the diagonal of a cell on either side.
    return Clamp01(0.5f + LerpUnclamped(low, high, Smooth(v)) / std::numbers::sqrt2_v<float>);
}

#pragma once

#include "base/Vector.h"

// A corner and a size. Where y counts up the corner is the lower left one, in pictures the upper left one.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr float xMin() const { return x; }
    constexpr float yMin() const { return y; }
    constexpr float xMax() const { return x + width; }
    constexpr float yMax() const { return y + height; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vector2 point) const {
        return point.x >= x && point.x <= xMax() && point.y >= y && point.y <= yMax();
    }
    friend constexpr bool operator==(Rect, Rect) = default;
};

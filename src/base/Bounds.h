#pragma once

#include "base/Vector.h"

#include <algorithm>

// A box along the axes. A side may lie at infinity.
struct Bounds {
    Vector3 min, max;

    static Bounds Around(Vector3 center, Vector3 size) {
        return {center - size * 0.5f, center + size * 0.5f};
    }

    // 0 along an axis without ends.
    Vector3 Center() const { return {Middle(min.x, max.x), Middle(min.y, max.y), Middle(min.z, max.z)}; }
    Vector3 Size() const { return max - min; }

    void Include(Vector3 p) {
        min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
    }
    bool Contains(Vector3 p) const { // its surface included
        return min.x <= p.x && p.x <= max.x && min.y <= p.y && p.y <= max.y && min.z <= p.z && p.z <= max.z;
    }
    Vector3 NearestPoint(Vector3 p) const {
        return {Clamp(p.x, min.x, max.x), Clamp(p.y, min.y, max.y), Clamp(p.z, min.z, max.z)};
    }

private:
    static float Middle(float a, float b) {
        return std::isfinite(a) && std::isfinite(b) ? (a + b) * 0.5f : 0;
    }
};

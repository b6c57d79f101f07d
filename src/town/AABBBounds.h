#pragma once

#include "base/Vector.h"

#include <algorithm>

// A piece of ground, seen from above: heights don't count. Its edges belong to it.
struct AABBBounds {
    Vector3 min, max;

    AABBBounds Scale(float by) const {
        const Vector3 more = (max - min) * (by - 1);
        return {min - more, max + more};
    }
    bool Contains(Vector3 p) const { return min.x <= p.x && p.x <= max.x && min.z <= p.z && p.z <= max.z; }
    bool Overlaps(const AABBBounds& other) const {
        return min.x <= other.max.x && other.min.x <= max.x && min.z <= other.max.z && other.min.z <= max.z;
    }
};

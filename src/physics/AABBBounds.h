#pragma once

#include "base/MathEx.h"

namespace KoruPhysics {

// A rectangle on the table plane: x of the world in x, z of the world in y.
struct AABBBounds {
    Vector2 bottomLeftBound, topRightBound;

    static AABBBounds OfSegment(Vector3 a, Vector3 b) {
        return {{MathEx::Min(a.x, b.x), MathEx::Min(a.z, b.z)},
                {MathEx::Max(a.x, b.x), MathEx::Max(a.z, b.z)}};
    }
    static AABBBounds OfMovingSphere(Vector3 start, Vector3 end, float radius) {
        const float r = radius < 0 ? -radius : radius;
        return {{MathEx::Min(start.x, end.x) - r, MathEx::Min(start.z, end.z) - r},
                {MathEx::Max(start.x, end.x) + r, MathEx::Max(start.z, end.z) + r}};
    }

    void Encapsulate(const AABBBounds& other) {
        bottomLeftBound = {MathEx::Min(bottomLeftBound.x, other.bottomLeftBound.x),
                           MathEx::Min(bottomLeftBound.y, other.bottomLeftBound.y)};
        topRightBound = {MathEx::Max(topRightBound.x, other.topRightBound.x),
                         MathEx::Max(topRightBound.y, other.topRightBound.y)};
    }

    // Touching counts.
    static bool CanCollide(const AABBBounds& a, const AABBBounds& b) {
        return !(a.bottomLeftBound.x > b.topRightBound.x) && !(b.bottomLeftBound.x > a.topRightBound.x) &&
               CanCollideY(a, b);
    }
    // Along z only, for bodies already sorted by x.
    static bool CanCollideY(const AABBBounds& a, const AABBBounds& b) {
        return !(a.bottomLeftBound.y > b.topRightBound.y) && b.bottomLeftBound.y <= a.topRightBound.y;
    }
};

} // namespace KoruPhysics

/*
 * Finds where a straight way from a point meets the table's edge, and the normal there. Both
 * searches pass over sides the way does not head for, take a hit on the straight rectangle first,
 * and correct it only near a rounded corner. The outer search stays on the way to reach the arc;
 * the inner one draws the hit towards the arc's centre, so its point may lie beside the way.
 */
#include "base/Vector3Ex.h"
#include "table/BallTable.h"

#include <array>

// Where straight ways meet the rectangle of a table.

namespace {

struct Side {
    Vector3 normal; // into the table
    bool isAcross;  // it stands across the length, at this x; otherwise at this z
    float place;

    // In lengths of `way`; none when it leads away from the side.
    float DistanceAlong(Vector3 from, Vector3 way) const {
        // A way parallel to the side would divide by zero, so callers first drop each side whose
        // normal the way does not oppose.
        return std::fabs((isAcross ? from.x : from.z) - place) / std::fabs(Dot(way, normal));
    }
};

// Takes half lengths about the origin: 2 and 1 give sides at x = 2 and -2, z = 1 and -1.
std::array<Side, 4> SidesOf(float x, float z) {
    return {Side{{-1, 0, 0}, true, x}, Side{{1, 0, 0}, true, -x}, Side{{0, 0, -1}, false, z},
            Side{{0, 0, 1}, false, -z}};
}

constexpr Vector3 noNormal{0, 0, 1};

} // namespace

BallTable::CollisionPoint BallTable::FindCollisionPointWithTable(Vector3 p, Vector3 d, float addedDistance,
                                                                 float roundedCornerRadiusFactor) const {
    const Vector3 size = tableSize();
    const float a = size.x + addedDistance, b = size.z + addedDistance;
    CollisionPoint result{p, noNormal};
    bool isFound = false;
    for (const Side& side : SidesOf(a, b)) {
        if (Dot(d, side.normal) >= 0) continue;
        const Vector3 hit = p + d * side.DistanceAlong(p, d);
        const bool isOnSide = side.isAcross ? std::fabs(hit.z) <= b : std::fabs(hit.x) <= a;
        // The first side faced is kept even when hit beyond its end; a later one replaces it only
        // when hit within its own. With a = 2, b = 1, from the origin along (1, 0, 1): x = 2 is
        // met at z = 2, too far out, then z = 1 at x = 1, which wins.
        if (isFound && !isOnSide) continue;
        result = {{hit.x, isFound ? hit.y : p.y, hit.z}, side.normal};
        isFound = true;
    }
    if (!(roundedCornerRadiusFactor > 0)) return result;

    const Vector3 straight = result.position;
    const float r = MathEx::Min(a, b) * roundedCornerRadiusFactor;
    if (a - std::fabs(straight.x) > r || b - std::fabs(straight.z) > r) return result;
    const Vector3 centre{MathEx::SignZeroPositive(straight.x) * (a - r), 0,
                         MathEx::SignZeroPositive(straight.z) * (b - r)};
    const float x = p.x - centre.x, z = p.z - centre.z;
    // Solves for where the way crosses the corner's circle; without a root the straight hit
    // stands.
    const MathEx::NullPoints roots =
        MathEx::FindParabolaNullPoints(d.x * d.x + d.z * d.z, 2 * (d.x * x + d.z * z), x * x + z * z - r * r);
    float nearest = -1;
    for (const float root : roots.nullPts()) {
        const Vector3 onArc = p + d * root;
        const float away = Vector3Ex::HorizontalDistance(onArc, straight);
        if (nearest >= 0 && away >= nearest) continue;
        nearest = away;
        result.normal = Vector3Ex::OnGround(centre - onArc).Normalized();
    }
    if (nearest >= 0) {
        const float distance = Vector3Ex::HorizontalDistance(p, straight) - nearest;
        result.position = Vector3Ex::OnGround(p + Vector3Ex::OnGround(d).Normalized() * distance, straight.y);
    }
    return result;
}

BallTable::CollisionPoint
BallTable::FindInnerCollisionPointWithPlayer(Vector3 p, Vector3 dir, float roundedCornerRadiusFactor) const {
    const Vector3 size = innerTableSize(), way = Vector3Ex::OnGround(dir).Normalized();
    CollisionPoint result{p, noNormal};
    float least = -1;
    for (const Side& side : SidesOf(size.x, size.z)) {
        if (Dot(way, side.normal) >= 0) continue;
        const float distance = side.DistanceAlong(p, way);
        if (least >= 0 && distance >= least) continue;
        least = distance;
        result = {p + way * distance, side.normal};
    }

    const float r = MathEx::Min(size.x, size.z) * roundedCornerRadiusFactor;
    const Vector3 sign = Vector3Ex::Sign(result.position), place = Vector3Ex::Abs(result.position);
    if (!(r > 0) || size.x - place.x > r || size.z - place.z > r) return result;
    // Worked out for the corner with positive x and z; the signs then carry point and normal back.
    const Vector3 centre{size.x - r, 0, size.z - r};
    const Vector3 out = Vector3Ex::OnGround(place - centre), onArc = centre + out.Normalized() * r;
    return {{sign.x * onArc.x, p.y, sign.z * onArc.z},
            Vector3{-sign.x * out.x, 0, -sign.z * out.z}.Normalized()};
}

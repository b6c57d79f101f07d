/*
 * Sweeps a ball along its straight way and finds when it touches another ball, a line or a chain
 * of lines. TryGetCollision puts a sphere first, Meet picks the test by shape, and the Hit that
 * comes back is turned into a Collision record. Balls and segment ends are both met as discs,
 * while the inside of a segment has its own test. Times are fractions of the movement, and the
 * counters in stats belong to the calling thread.
 */
#include "physics/CollisionDetection.h"

#include "base/Vector3Ex.h"

#include <optional>
#include <utility>

namespace KoruPhysics::CollisionDetection {

namespace {

constexpr float epsilon = 1e-5f;

bool IsEqual(float a, float b) { return std::fabs(a - b) < epsilon; }
bool IsLessOrEqual(float a, float b) { return a < b || IsEqual(a, b); }

// In the rectangle that two points span, not only on the line between them.
bool IsBetweenInclusive(Vector3 start, Vector3 end, Vector3 point) {
    // For a segment along x or z the rectangle has no width; without the tolerance a rounding
    // error would put a point of the line outside.
    return IsLessOrEqual(MathEx::Min(start.x, end.x), point.x) &&
           IsLessOrEqual(point.x, MathEx::Max(start.x, end.x)) &&
           IsLessOrEqual(MathEx::Min(start.z, end.z), point.z) &&
           IsLessOrEqual(point.z, MathEx::Max(start.z, end.z));
}

// Where two endless lines cross; nowhere when they run side by side or one of them is a point.
std::optional<Vector3> GetIntersectionBetweenLines(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4) {
    const float a1 = p2.z - p1.z, b1 = p1.x - p2.x, c1 = a1 * p1.x + b1 * p1.z;
    const float a2 = p4.z - p3.z, b2 = p3.x - p4.x, c2 = a2 * p3.x + b2 * p3.z;
    const float det = a1 * b2 - a2 * b1;
    // The determinant is both lengths times the sine of the angle between the lines, so this
    // limits the angle alone. A line without length gives 0 on both sides, which <= catches before
    // the division.
    if (std::fabs(det) <= epsilon * std::sqrt((a1 * a1 + b1 * b1) * (a2 * a2 + b2 * b2))) return {};
    return Vector3{(b2 * c1 - b1 * c2) / det, 0, (a1 * c2 - a2 * c1) / det};
}

Vector3 GetClosestLineApproachToAPoint(Vector3 p1, Vector3 p2, Vector3 point) {
    const float a = p2.z - p1.z, b = p1.x - p2.x, d = a * a + b * b;
    // Two points closer than about 0.003, the root of 1e-5, give no direction; the point then
    // counts as its own foot, at distance 0.
    if (IsEqual(d, 0)) return point;
    const float c1 = a * p1.x + b * p1.z, c2 = a * point.z - b * point.x;
    return {(a * c1 - b * c2) / d, 0, (a * c2 + b * c1) / d};
}

// A ball's way on the table plane.
struct Path {
    Vector3 start, end;
    Vector3 At(float fraction) const { return start + (end - start) * fraction; }
};

struct Hit {
    Vector3 position1, position2, point;
    float fraction;
};

// Two discs on their ways.
std::optional<Hit> MeetDiscs(const Path& path1, float r1, const Path& path2, float r2) {
    const Vector3 between = path2.start - path1.start;
    const Vector3 movement = (path1.end - path1.start) - (path2.end - path2.start); // of 1, seen from 2
    const float distance = between.Magnitude(), length = movement.Magnitude(), reach = r1 + r2;
    if (distance - reach > length) return {};
    // How far along the movement the nearest approach lies. Discs that part or stand still to each
    // other give no hit even when they overlap, so a pair that has just bounced isn't caught
    // again.
    const float ahead = length > 1e-7f ? Dot(movement, between) / length : 0;
    if (!(ahead > 0)) return {};
    const float aside = distance * distance - ahead * ahead; // squared
    if (!(aside < reach * reach)) return {};
    // The discs touch this far before the nearest approach. With centres 5 apart, reach 2 and a
    // movement of 6 straight at the other, way is 5 - 2 = 3 and the fraction 0.5. Below 0 they
    // overlap already, which counts as fraction 0.
    const float way = ahead - std::sqrt(reach * reach - aside);
    if (length < way) return {};
    const float fraction = length > 0 && way > 0 ? way / length : 0;
    const Vector3 at1 = path1.At(fraction), at2 = path2.At(fraction);
    return Hit{at1, at2, at1 + (at2 - at1).Normalized() * r1, fraction < 0 ? 0 : fraction};
}

std::optional<Hit> MeetPoint(const Path& path, float radius, Vector3 point) {
    return MeetDiscs(path, radius, {point, point}, 0);
}

struct Segment {
    Vector3 a, b;
    Vector3 bodyPosition; // of the cushion it belongs to
};

// A disc whose way leads it onto the line of a segment.
std::optional<Hit> MeetCrossing(const Path& path, float radius, const Segment& segment, Vector3 crossing,
                                float fromLine) {
    const Vector3 movement = path.end - path.start;
    const float length = movement.Magnitude();
    const Vector3 direction = movement / length; // however small: it is on its way to the line
    // The distance to the line shrinks evenly along the way: starting 4 off the line and 5 from
    // the crossing, a radius of 1 puts the centre 5 * 1 / 4 = 1.25 before the crossing. fromLine
    // must be above 0, which MeetSegment checks.
    const Vector3 centre = crossing - direction * (Distance(crossing, path.start) * radius / fromLine);
    const Vector3 foot = GetClosestLineApproachToAPoint(segment.a, segment.b, centre);
    if (!IsBetweenInclusive(segment.a, segment.b, foot))
        return MeetPoint(path, radius,
                         Dot(segment.b - segment.a, foot - segment.a) > 0 ? segment.b : segment.a);
    const float way = Dot(centre - path.start, direction);
    return Hit{centre, segment.bodyPosition, foot, Clamp01(way / length)};
}

std::optional<Hit> MeetSegment(const Path& path, float radius, const Segment& segment) {
    const auto [a, b, bodyPosition] = segment;
    const std::optional<Vector3> crossing = GetIntersectionBetweenLines(a, b, path.start, path.end);
    if (!crossing) return {};
    const Vector3 footOfStart = GetClosestLineApproachToAPoint(a, b, path.start);
    const float fromLine = Distance(footOfStart, path.start);
    const Vector3 across = Vector3Ex::OnGroundOrthogonal(b - a);
    // True when the movement points to the other side of the line from where the ball starts. A
    // ball that overlaps the segment but is moving off it isn't stopped.
    const bool isClosing = (Dot(across, path.start - a) > 0) != (Dot(across, path.end - path.start) > 0);
    if (isClosing && fromLine < radius && IsBetweenInclusive(a, b, footOfStart))
        return Hit{path.start, bodyPosition, footOfStart, 0};

    const auto isNearEnd = [&](Vector3 end) {
        const Vector3 foot = GetClosestLineApproachToAPoint(path.start, path.end, end);
        return IsBetweenInclusive(path.start, path.end, foot) && Distance(end, foot) <= radius;
    };
    const Vector3 footOfEnd = GetClosestLineApproachToAPoint(a, b, path.end);
    if (isClosing && fromLine > 0 &&
        ((IsBetweenInclusive(a, b, *crossing) && IsBetweenInclusive(path.start, path.end, *crossing)) ||
         (IsBetweenInclusive(a, b, footOfEnd) && Distance(path.end, footOfEnd) <= radius) || isNearEnd(a) ||
         isNearEnd(b)))
        return MeetCrossing(path, radius, segment, *crossing, fromLine);
    // A way may still touch an end here, for instance when it stops before its nearest approach to
    // that end but already within a radius of it.
    const std::optional<Hit> hit = MeetPoint(path, radius, b);
    return hit ? hit : MeetPoint(path, radius, a);
}

std::optional<Hit> MeetLine(const Path& path, float radius, const Transform& transform,
                            const LineShape& line) {
    // With usesNormal the line works from one side only: a ball moving along the normal passes
    // through.
    if (line.usesNormal && path.start != path.end && Dot(path.end - path.start, line.normal) > 0) return {};
    const Segment segment{Vector3Ex::OnGround(transform.TransformLocalToWorld(line.point1)),
                          Vector3Ex::OnGround(transform.TransformLocalToWorld(line.point2)),
                          transform.position};
    if (!AABBBounds::CanCollide(AABBBounds::OfSegment(segment.a, segment.b),
                                AABBBounds::OfMovingSphere(path.start, path.end, radius))) {
        stats.ballLineAABBFail++;
        return {};
    }
    stats.ballLineCheck++;
    return MeetSegment(path, radius, segment);
}

std::optional<Hit> MeetChain(const Path& path, float radius, const Transform& transform,
                             const CompositeLineShape& chain) {
    // The earliest touch wins; on equal fractions the line that comes first in the chain stays.
    std::optional<Hit> first;
    for (const LineShape& line : chain.lines)
        if (const auto hit = MeetLine(path, radius, transform, line);
            hit && (!first || hit->fraction < first->fraction))
            first = hit;
    return first;
}

Path PathOf(const ColliderBody& ball) {
    return {Vector3Ex::OnGround(ball.body->currentTransform.position),
            Vector3Ex::OnGround(ball.nextPosition)};
}

std::optional<Hit> Meet(const ColliderBody& ball, const ColliderBody& other) {
    const Path path = PathOf(ball);
    const float radius = static_cast<const SphereShape&>(*ball.body->shape).radius;
    const Shape& shape = *other.body->shape;
    const bool isBall = shape.kind == Shape::Kind::Sphere;
    // A lone line is left to MeetLine, which tests bounds itself; a chain is tested here as a
    // whole and then line by line.
    if (shape.kind != Shape::Kind::Line && !AABBBounds::CanCollide(ball.bounds, other.bounds)) {
        (isBall ? stats.ballBallAABBFail : stats.ballLineAABBFail)++;
        return {};
    }
    if (isBall) {
        stats.ballBallCheck++;
        return MeetDiscs(path, radius, PathOf(other), static_cast<const SphereShape&>(shape).radius);
    }
    const Transform& transform = other.body->currentTransform;
    // Whatever is neither sphere nor line is cast to a chain, so a new kind of shape needs its own
    // branch.
    return shape.kind == Shape::Kind::Line
               ? MeetLine(path, radius, transform, static_cast<const LineShape&>(shape))
               : MeetChain(path, radius, transform, static_cast<const CompositeLineShape&>(shape));
}

} // namespace

bool TryGetCollision(ColliderBody& body1, ColliderBody& body2, Collision& collision) {
    if (!body1.body->shape || !body2.body->shape) return false;
    // The swap changes the caller's objects, even when no hit follows. The cast to SphereShape in
    // Meet relies on the sphere being first.
    if (body1.body->shape->kind != Shape::Kind::Sphere) std::swap(body1, body2);
    if (body1.body->shape->kind != Shape::Kind::Sphere) return false;
    const std::optional<Hit> hit = Meet(body1, body2);
    if (!hit) return false;

    // Half way there it has made half its turn.
    const auto at = [&](const ColliderBody& side, Vector3 position) {
        const Quaternion now = side.body->currentTransform.rotation;
        if (!side.body->turns) return Transform{position, now};
        return Transform{position,
                         Lerp(now, side.body->TransformAfterDelta(side.deltaTime).rotation, hit->fraction)};
    };
    // This also resets resolverVersion and isCanceled, so a caller has to set them after this
    // call.
    collision = {};
    collision.body1.body = body1.body;
    collision.body2.body = body2.body;
    collision.body1.transformAtCollision = at(body1, hit->position1);
    collision.body2.transformAtCollision = at(body2, hit->position2);
    collision.isColliding = true;
    collision.collisionPoint = hit->point;
    collision.timeOfImpact = hit->fraction;
    collision.SetMotionsBeforeCollisions();
    return true;
}

} // namespace KoruPhysics::CollisionDetection

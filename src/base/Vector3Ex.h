#pragma once

#include "base/MathEx.h"
#include "base/Quaternion.h"

#include <array>

// Vectors on and above the table. The cloth is the x-z plane; a vector put on the ground has its height
// replaced.
namespace Vector3Ex {

inline constexpr Vector3 down{0, -1, 0};
inline constexpr Vector3 up{0, 1, 0};
inline constexpr Vector3 xyZeroZOne{0, 0, 1};

constexpr Vector3 OnGround(Vector3 v, float y = 0) { return {v.x, y, v.z}; }
// A level vector square to v, to its right when seen from above.
constexpr Vector3 OnGroundOrthogonal(Vector3 v) { return {v.z, 0, -v.x}; }

inline float HorizontalDistance(Vector3 a, Vector3 b) {
    const float x = b.x - a.x, z = b.z - a.z;
    return std::sqrt(x * x + z * z);
}

inline bool IsNaN(Vector3 v) { return std::isnan(v.x) || std::isnan(v.y) || std::isnan(v.z); }
constexpr bool IsZero(Vector3 v) { return v.x == 0 && v.y == 0 && v.z == 0; } // exactly

// Component by component.
inline Vector3 Abs(Vector3 v) { return {std::fabs(v.x), std::fabs(v.y), std::fabs(v.z)}; }
constexpr Vector3 Sign(Vector3 v) {
    return {MathEx::SignZeroPositive(v.x), MathEx::SignZeroPositive(v.y), MathEx::SignZeroPositive(v.z)};
}
constexpr Vector3 Min(Vector3 a, Vector3 b) {
    return {MathEx::Min(a.x, b.x), MathEx::Min(a.y, b.y), MathEx::Min(a.z, b.z)};
}
constexpr Vector3 Max(Vector3 a, Vector3 b) {
    return {MathEx::Max(a.x, b.x), MathEx::Max(a.y, b.y), MathEx::Max(a.z, b.z)};
}
inline Vector3 AbsMin(Vector3 a, Vector3 b) {
    return {MathEx::AbsMin(a.x, b.x), MathEx::AbsMin(a.y, b.y), MathEx::AbsMin(a.z, b.z)};
}

constexpr Vector3 Mirror(Vector3 v) { return {-v.x, v.y, -v.z}; } // through the vertical axis
constexpr Vector3 GetReverseHandedVector(Vector3 v) { return {v.x, v.y, -v.z}; }
constexpr Vector3 LeftHandCross(Vector3 a, Vector3 b) { return GetReverseHandedVector(Cross(a, b)); }

constexpr Vector3 LerpNotClamped(Vector3 from, Vector3 to, float t) { return LerpUnclamped(from, to, t); }

// The smooth curve from p2 to p3; unlike the scalar one it stops at both ends.
constexpr Vector3 CatmullRomLerp(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4, float t) {
    t = Clamp01(t);
    return {MathEx::CatmullRomLerp(p1.x, p2.x, p3.x, p4.x, t),
            MathEx::CatmullRomLerp(p1.y, p2.y, p3.y, p4.y, t),
            MathEx::CatmullRomLerp(p1.z, p2.z, p3.z, p4.z, t)};
}

// From a frame whose z is `fwd` and whose y is up. Its x is fwd x up: with fwd along +z that is -x.
constexpr Vector3 RotateBasedOnFwd(Vector3 fwd, Vector3 v) {
    return fwd * v.z + Cross(fwd, up) * v.x + up * v.y;
}

// On which side of the line from s to e the point p lies, seen against the axis; on the line counts as right.
constexpr bool IsRight(Vector3 s, Vector3 e, Vector3 p, Vector3 perpendicularAxis) {
    return Dot(Cross(e - s, p - s), perpendicularAxis) >= 0;
}

// To the segment, ends included.
inline float PointToLineDistance(Vector3 point, Vector3 lineStart, Vector3 lineEnd) {
    const Vector3 line = lineEnd - lineStart, toPoint = point - lineStart;
    if (Dot(toPoint, line) <= 0) return toPoint.Magnitude();
    if (Dot(-line, point - lineEnd) <= 0) return Distance(point, lineEnd);
    const float cosine = Dot(toPoint.Normalized(), line.Normalized());
    return std::sqrt(MathEx::Max(1 - cosine * cosine, 0.0f)) * toPoint.Magnitude();
}

} // namespace Vector3Ex

struct Matrix4x4 {
    std::array<Vector4, 4> rows;
};

namespace Matrix4x4Ex {
constexpr Matrix4x4 GetNewMatrix4x4(Vector4 row0, Vector4 row1, Vector4 row2, Vector4 row3) {
    return {{row0, row1, row2, row3}};
}
// A row vector times the matrix.
constexpr Vector4 MultiplyByVector(Vector4 v, const Matrix4x4& m) {
    return m.rows[0] * v.x + m.rows[1] * v.y + m.rows[2] * v.z + m.rows[3] * v.w;
}
} // namespace Matrix4x4Ex

namespace QuaternionHelpers {
// The same rotation seen with the z axis reversed.
constexpr Quaternion ConvertOrientationBetweenHandedSystems(Quaternion q) { return {q.x, q.y, -q.z, -q.w}; }
} // namespace QuaternionHelpers

namespace PhysicsExtensions {
// The eight corners of a box around its centre: x changes slowest, z fastest, minus first.
constexpr std::array<Vector3, 8> GetRelativeCorners(Vector3 halfExtents) {
    std::array<Vector3, 8> corners;
    for (int i = 0; i < 8; i++)
        corners[i] = {i & 4 ? halfExtents.x : -halfExtents.x, i & 2 ? halfExtents.y : -halfExtents.y,
                      i & 1 ? halfExtents.z : -halfExtents.z};
    return corners;
}
} // namespace PhysicsExtensions

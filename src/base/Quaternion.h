#pragma once

#include "base/Vector.h"

// A rotation. In a product the right factor acts first. Yaw t takes +z to (sin t, 0, cos t), pitch t takes +z
// to (0, -sin t, cos t), a turn t about +z takes +y to (-sin t, cos t, 0).
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    friend constexpr Quaternion operator*(Quaternion a, Quaternion b) {
        return {((a.w * b.x + a.x * b.w) + a.y * b.z) - a.z * b.y,
                ((a.w * b.y + a.y * b.w) + a.z * b.x) - a.x * b.z,
                ((a.w * b.z + a.z * b.w) + a.x * b.y) - a.y * b.x,
                ((a.w * b.w - a.x * b.x) - a.y * b.y) - a.z * b.z};
    }

    friend constexpr Vector3 operator*(Quaternion q, Vector3 v) {
        const float x2 = q.x + q.x, y2 = q.y + q.y, z2 = q.z + q.z;
        const float xx = q.x * x2, yy = q.y * y2, zz = q.z * z2;
        const float xy = q.x * y2, xz = q.x * z2, yz = q.y * z2;
        const float wx = q.w * x2, wy = q.w * y2, wz = q.w * z2;
        return {(v.x * (1 - (yy + zz)) + v.y * (xy - wz)) + v.z * (xz + wy),
                (v.x * (xy + wz) + v.y * (1 - (xx + zz))) + v.z * (yz - wx),
                (v.x * (xz - wy) + v.y * (yz + wx)) + v.z * (1 - (xx + yy))};
    }

    // Equal means the same rotation within a tenth of a degree or so.
    friend constexpr bool operator==(Quaternion a, Quaternion b) { return Dot(a, b) > 1 - 1e-6f; }

    friend constexpr float Dot(Quaternion a, Quaternion b) {
        return ((a.x * b.x + a.y * b.y) + a.z * b.z) + a.w * b.w;
    }

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; } // of a unit quaternion
    Quaternion Normalized() const;                                   // all zero becomes the identity

    // Degrees, applied about z, then x, then y.
    static Quaternion Euler(Vector3 degrees);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3{x, y, z}); }
    Vector3 ToEuler() const;

    static Quaternion AngleAxis(float degrees, Vector3 axis);
    // +z looks along `forward`, +y as near to `up` as it can. A zero direction gives the identity.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = Axis::up);
    static Quaternion FromTo(Vector3 from, Vector3 to);
};

// Normalised lerp on the short arc.
Quaternion Lerp(Quaternion a, Quaternion b, float t);
Quaternion LerpUnclamped(Quaternion a, Quaternion b, float t);
float AngleBetween(Quaternion a, Quaternion b); // degrees
float AngleBetween(Vector3 a, Vector3 b);       // degrees, unsigned

// Spherical blend of two directions, lengths included.
Vector3 Slerp(Vector3 a, Vector3 b, float t);

// The short way round, in degrees.
float DeltaAngle(float from, float to);
float LerpAngle(float a, float b, float t);
float Repeat(float t, float length);
float PingPong(float t, float length);

inline constexpr float degreesToRadians = 0.017453292519943295f;
inline constexpr float radiansToDegrees = 57.29577951308232f;

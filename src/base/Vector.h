#pragma once

#include <cmath>

// The one set of vector types of the house, in single precision. The physics relies on the exact order of the
// operations written here: every product is rounded before it is added, sums run from left to right.

struct Vector2 {
    float x = 0, y = 0;

    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float s) { return {a.x * s, a.y * s}; }
    friend constexpr Vector2 operator*(float s, Vector2 a) { return a * s; }
    friend constexpr Vector2 operator/(Vector2 a, float s) { return {a.x / s, a.y / s}; }
    Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    Vector2& operator*=(float s) { return *this = *this * s; }

    constexpr float SqrMagnitude() const { return x * x + y * y; }
    float Magnitude() const { return std::sqrt(SqrMagnitude()); }
    Vector2 Normalized() const {
        const float length = Magnitude();
        return length > 1e-5f ? *this / length : Vector2{};
    }
    // Equal means closer than a hundredth of a millimetre.
    friend constexpr bool operator==(Vector2 a, Vector2 b) { return (a - b).SqrMagnitude() < 1e-10f; }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vector3 operator*(Vector3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
    friend constexpr Vector3 operator*(float s, Vector3 a) { return a * s; }
    friend constexpr Vector3 operator/(Vector3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }
    Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    Vector3& operator*=(float s) { return *this = *this * s; }
    Vector3& operator/=(float s) { return *this = *this / s; }

    constexpr float SqrMagnitude() const { return (x * x + y * y) + z * z; }
    float Magnitude() const { return std::sqrt(SqrMagnitude()); }
    // A vector of length 1e-5 or less normalises to zero.
    Vector3 Normalized() const {
        const float length = Magnitude();
        return length > 1e-5f ? *this / length : Vector3{};
    }
    // Equal means closer than a hundredth of a millimetre.
    friend constexpr bool operator==(Vector3 a, Vector3 b) { return (a - b).SqrMagnitude() < 1e-10f; }
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    friend constexpr Vector4 operator+(Vector4 a, Vector4 b) {
        return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
    }
    friend constexpr Vector4 operator*(Vector4 a, float s) { return {a.x * s, a.y * s, a.z * s, a.w * s}; }
    friend constexpr bool operator==(Vector4 a, Vector4 b) {
        const float x = a.x - b.x, y = a.y - b.y, z = a.z - b.z, w = a.w - b.w;
        return x * x + y * y + z * z + w * w < 1e-10f;
    }
};

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vector3 a, Vector3 b) { return (a.x * b.x + a.y * b.y) + a.z * b.z; }
constexpr float Dot(Vector4 a, Vector4 b) { return ((a.x * b.x + a.y * b.y) + a.z * b.z) + a.w * b.w; }

// The plain component formula: forward x up is minus right.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

inline float Distance(Vector3 a, Vector3 b) { return (a - b).Magnitude(); }
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Magnitude(); }

// t is clamped to 0..1; the Unclamped forms run on.
constexpr float Clamp01(float t) { return t < 0 ? 0 : t > 1 ? 1 : t; }
constexpr float Clamp(float v, float lo, float hi) { return v < lo ? lo : v > hi ? hi : v; }
constexpr int Clamp(int v, int lo, int hi) { return v < lo ? lo : v > hi ? hi : v; }
constexpr float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
constexpr float Lerp(float a, float b, float t) { return LerpUnclamped(a, b, Clamp01(t)); }
// An empty range gives 0; a reversed one works.
constexpr float InverseLerp(float a, float b, float v) { return a != b ? Clamp01((v - a) / (b - a)) : 0; }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) { return a + (b - a) * t; }

namespace Axis {
inline constexpr Vector3 right{1, 0, 0};
inline constexpr Vector3 up{0, 1, 0};
inline constexpr Vector3 down{0, -1, 0};
inline constexpr Vector3 forward{0, 0, 1};
} // namespace Axis

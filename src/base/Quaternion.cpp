/*
 * Builds, converts and blends rotations, with angles in degrees outside and radians inside. Sines
 * and their inverses come from Exact, not from the C library. Input without a direction, such as a
 * zero axis, gives a default Quaternion instead of a division by zero. LookRotation falls back on
 * FromTo, and FromTo on AngleAxis, where their own formulas break down.
 */
#include "base/Quaternion.h"

#include "base/ExactMaths.h"

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(Dot(*this, *this));
    // Written as a negation so that NaN is caught along with zero.
    if (!(length > 0)) return {};
    return {x / length, y / length, z / length, w / length};
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
    const Vector3 unit = axis.Normalized();
    // A quaternion holds half the angle: 90 degrees about up gives y and w of about 0.707.
    const float half = degrees * degreesToRadians * 0.5f, s = Exact::Sin(half);
    return unit.SqrMagnitude() > 0 ? Quaternion{unit.x * s, unit.y * s, unit.z * s, Exact::Cos(half)}
                                   : Quaternion{};
}

Quaternion Quaternion::Euler(Vector3 degrees) {
    // The rightmost factor turns first: roll, then pitch, then yaw.
    return AngleAxis(degrees.y, Axis::up) * AngleAxis(degrees.x, Axis::right) *
           AngleAxis(degrees.z, Axis::forward);
}

// The rotation is yaw * pitch * roll, so forward carries yaw and pitch, and the heights of right and up the
// roll.
Vector3 Quaternion::ToEuler() const {
    const Vector3 forward = *this * Axis::forward, up = *this * Axis::up, right = *this * Axis::right;
    // Rounding can carry the value just past 1, where Asin would give NaN. Looking down is
    // positive pitch.
    const float sinPitch = Clamp(-forward.y, -1.0f, 1.0f);
    const auto positive = [](float angle) { return angle < 0 ? angle + 360 : angle; };
    if (std::fabs(sinPitch) > 0.99999f) { // looking straight up or down: all turn is yaw
        const float yaw = Exact::Atan2(-right.z, right.x) * radiansToDegrees;
        return {positive(sinPitch > 0 ? 90.0f : -90.0f), positive(yaw), 0};
    }
    return {positive(Exact::Asin(sinPitch) * radiansToDegrees),
            positive(Exact::Atan2(forward.x, forward.z) * radiansToDegrees),
            positive(Exact::Atan2(right.y, up.y) * radiansToDegrees)};
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
    const Vector3 f = forward.Normalized();
    if (f.SqrMagnitude() == 0) return {};
    Vector3 r = Cross(up, f).Normalized();
    // With forward along up there is no sideways direction to build from.
    if (r.SqrMagnitude() == 0) return FromTo(Axis::forward, f);
    const Vector3 u = Cross(f, r);
    // From the matrix with columns r, u, f; the largest component is taken first, so no division is by
    // little.
    const float trace = r.x + u.y + f.z;
    Quaternion q;
    if (trace > 0) {
        // The trace is 4w² - 1, so s is 4w, and the differences divided by it give x, y and z.
        // Without rotation the trace is 3, s = 4 and w = 1. In the other branches s is four times
        // x, y or z.
        const float s = std::sqrt(trace + 1) * 2;
        q = {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    } else if (r.x > u.y && r.x > f.z) {
        const float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
        q = {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    } else if (u.y > f.z) {
        const float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
        q = {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
    } else {
        const float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
        q = {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
    }
    return q.Normalized();
}

Quaternion Quaternion::FromTo(Vector3 from, Vector3 to) {
    const Vector3 a = from.Normalized(), b = to.Normalized();
    const float cosine = Dot(a, b);
    if (cosine < -0.99999f) { // opposite: half a turn about any axis square to it
        // The side must not lie nearly along a, or the cross product would shrink towards zero.
        const Vector3 side = std::fabs(a.x) < 0.9f ? Axis::right : Axis::up;
        return AngleAxis(180, Cross(a, side));
    }
    const Vector3 c = Cross(a, b);
    // Normalizing this halves the angle without trigonometry: for square directions the length is
    // √2 and w about 0.707, the cosine of 45 degrees.
    return Quaternion{c.x, c.y, c.z, 1 + cosine}.Normalized();
}

Quaternion LerpUnclamped(Quaternion a, Quaternion b, float t) {
    // q and -q are the same rotation; turning the sign of b takes the shorter way.
    const float side = Dot(a, b) < 0 ? -1.0f : 1.0f;
    return Quaternion{a.x + (b.x * side - a.x) * t, a.y + (b.y * side - a.y) * t,
                      a.z + (b.z * side - a.z) * t, a.w + (b.w * side - a.w) * t}
        .Normalized();
}

Quaternion Lerp(Quaternion a, Quaternion b, float t) { return LerpUnclamped(a, b, Clamp01(t)); }

float AngleBetween(Quaternion a, Quaternion b) {
    const float cosine = std::fabs(Dot(a, b));
    // Rounding can lift the cosine of equal rotations to 1 or more; that counts as no angle.
    return cosine < 1 ? 2 * Exact::Acos(cosine) * radiansToDegrees : 0;
}

float AngleBetween(Vector3 a, Vector3 b) {
    return Exact::Acos(Clamp(Dot(a.Normalized(), b.Normalized()), -1.0f, 1.0f)) * radiansToDegrees;
}

Vector3 Slerp(Vector3 a, Vector3 b, float t) {
    t = Clamp01(t);
    const float lengthA = a.Magnitude(), lengthB = b.Magnitude();
    const float angle = AngleBetween(a, b) * degreesToRadians, sine = Exact::Sin(angle);
    // Near 0 and 180 degrees the sine is too small to divide by, so a straight blend takes over.
    if (lengthA <= 1e-5f || lengthB <= 1e-5f || sine < 1e-4f) return Lerp(a, b, t);
    const Vector3 direction =
        (a / lengthA) * (Exact::Sin((1 - t) * angle) / sine) + (b / lengthB) * (Exact::Sin(t * angle) / sine);
    return direction * Lerp(lengthA, lengthB, t);
}

float Repeat(float t, float length) {
    // Negative values wrap upwards: Repeat(-90, 360) is 270. The clamp catches rounding at the
    // ends.
    return length > 0 ? Clamp(t - std::floor(t / length) * length, 0.0f, length) : 0;
}

// Climbs to length and comes back: PingPong(3, 2) is 2 - |3 - 2| = 1.
float PingPong(float t, float length) { return length - std::fabs(Repeat(t, length * 2) - length); }

float DeltaAngle(float from, float to) {
    // From 350 to 10 the difference of -340 wraps to 20; exactly half a turn stays +180.
    const float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

// The result is not wrapped: from 350 to 10 it ends at 370.
float LerpAngle(float a, float b, float t) { return a + DeltaAngle(a, b) * Clamp01(t); }

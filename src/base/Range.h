#pragma once

#include "base/MathEx.h"
#include "base/Random.h"

#include <string>

// Intervals: the form in which content gives tunable values. Draws take the play stream unless told
// otherwise.

struct FloatRange {
    float min = 0, max = 0;

    constexpr float avg() const { return (min + max) * 0.5f; }
    constexpr float Lerp(float t) const { return ::Lerp(min, max, t); }
    constexpr float InverseLerp(float value) const { return ::InverseLerp(min, max, value); }
    constexpr float Clamp(float value) const { return ::Clamp(value, min, max); }
    float Random(::Random& stream = Chance::Play()) const { return stream.Range(min, max); }

    constexpr bool isIncluding(float value) const { return min <= value && value <= max; }
    constexpr bool IsIntersecting(FloatRange range) const {
        return isIncluding(range.min) || isIncluding(range.max) || range.isIncluding(min) ||
               range.isIncluding(max);
    }

    // A value of -1..1 mapped onto the two ends: the size of a negative one scales min, of a positive one
    // max.
    float LerpMinMax(float value) const {
        const float v = ::Clamp(value, -1.0f, 1.0f);
        return std::fabs(v) * (v >= 0 ? max : min);
    }
    // The way back, to -1..1.
    float InverseLerpZeroCenter(float value) const {
        return MathEx::SignZeroPositive(value) * ::InverseLerp(0, value < 0 ? min : max, value);
    }

    constexpr void Encapsulate(float value) {
        if (value > max) max = value;
        if (value < min) min = value;
    }
    constexpr void Encapsulate(FloatRange range) {
        Encapsulate(range.min);
        Encapsulate(range.max);
    }
    constexpr FloatRange Add(FloatRange range) const { return {min + range.min, max + range.max}; }
    constexpr FloatRange Sub(FloatRange range) const { return {min - range.min, max - range.max}; }

    std::string ToString() const; // "[1,2.5]"
};

struct IntRange {
    int min = 0, max = 0;

    constexpr float avg() const { return static_cast<float>(min + max) * 0.5f; }
    constexpr float Lerp(float t) const {
        return ::Lerp(static_cast<float>(min), static_cast<float>(max), t);
    }
    int Random(::Random& stream = Chance::Play()) const { return stream.Range(min, max + 1); } // both ends

    constexpr bool isIncluding(float value) const { return ToFloats().isIncluding(value); }
    constexpr bool IsIntersecting(IntRange range) const {
        return ToFloats().IsIntersecting(range.ToFloats());
    }
    constexpr FloatRange ToFloats() const { return {static_cast<float>(min), static_cast<float>(max)}; }
};

namespace MathEx {

// An interval whose Lerp runs on beyond both ends.
struct Range {
    float min = 0, max = 0;

    constexpr float avg() const { return (min + max) * 0.5f; }
    constexpr float Lerp(float value) const { return min + (max - min) * value; }
    constexpr float InverseLerp(float value) const {
        return max - min != 0 ? Clamp01((value - min) / (max - min)) : 0;
    }
    float Random(::Random& stream = Chance::Play()) const { return stream.Range(min, max); }
};

} // namespace MathEx

// The box between two corners, used for positions of cameras and screens.
struct Vector3Range {
    Vector3 min, max;

    constexpr Vector3 Clamp(Vector3 p) const {
        return {::Clamp(p.x, min.x, max.x), ::Clamp(p.y, min.y, max.y), ::Clamp(p.z, min.z, max.z)};
    }
    constexpr Vector3 Lerp(float t) const { return ::Lerp(min, max, t); }
    // A point on the line from min to max, not anywhere in the box.
    Vector3 Random(::Random& stream = Chance::Play()) const { return Lerp(stream.Range(0.0f, 1.0f)); }
    // From a centre towards min for t < 0, towards max for t > 0.
    Vector3 LerpZeroCenter(float t, Vector3 center) const {
        return ::Lerp(center, t < 0 ? min : max, std::fabs(t));
    }
};

namespace RandomEx {
// -1 or 1, a coin's toss.
inline float Sign(Random& stream = Chance::Play()) { return stream.Range(0.0f, 1.0f) < 0.5f ? -1.0f : 1.0f; }
} // namespace RandomEx

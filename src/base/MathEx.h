#pragma once

#include "base/Vector.h"

#include <array>
#include <cstdint>
#include <numbers>
#include <span>

// The scalar maths that every room shares. Pure functions; Clamp01, Lerp and InverseLerp are in Vector.h.
namespace MathEx {

constexpr float pi = std::numbers::pi_v<float>;

// On equal values both return the second argument, as the physics relies on.
template<class T> constexpr T Min(T a, T b) { return a < b ? a : b; }
template<class T> constexpr T Max(T a, T b) { return a > b ? a : b; }
template<class T> constexpr T Min(T a, T b, T c) { return a < b ? (a < c ? a : c) : (b < c ? b : c); }
template<class T> constexpr T Max(T a, T b, T c) { return a > b ? (a > c ? a : c) : (b > c ? b : c); }
constexpr float Min(float a, float b, float c, float d) {
    const float m = Min(a, b, c);
    return m < d ? m : d;
}
constexpr float Max(float a, float b, float c, float d) {
    const float m = Max(a, b, c);
    return d < m ? m : d;
}

inline float AbsMin(float a, float b) { return std::fabs(a) < std::fabs(b) ? a : b; }
inline float AbsMin(float a, float b, float c) {
    return std::fabs(a) < std::fabs(b) ? (std::fabs(a) < std::fabs(c) ? a : c)
                                       : (std::fabs(b) < std::fabs(c) ? b : c);
}

constexpr void Swap(float& a, float& b) {
    const float old = a;
    a = b, b = old;
}

constexpr int64_t Clamp(int64_t v, int64_t lo, int64_t hi) { return v < lo ? lo : v > hi ? hi : v; }

constexpr float SignZeroPositive(float v) { return v < 0 ? -1.0f : 1.0f; }
constexpr float SignWithZero(float v) { return v == 0 ? 0.0f : v < 0 ? -1.0f : 1.0f; }

// The largest int not above the value.
inline int FloorToInt(double v) { return static_cast<int>(std::floor(v)); }
// The nearest int; halves go to the even one.
inline int RoundToInt(double v) { return static_cast<int>(std::nearbyint(v)); }

// For sorting: what is not a number comes before all numbers.
inline bool IsBefore(double a, double b) { return std::isnan(a) ? !std::isnan(b) : a < b; }

// Carries a value from one range to another; the result stays inside the target range.
constexpr float MapFromRangeToRange(float fromA, float fromB, float toA, float toB, float value) {
    return Lerp(toA, toB, ::InverseLerp(fromA, fromB, value));
}

// How far 64-bit v lies between a and b, 0 to 1; for scores, sums of money and ticks.
constexpr float InverseLerp(int64_t a, int64_t b, int64_t v) {
    if (v <= a) return 0;
    if (v >= b) return 1;
    return Clamp01(static_cast<float>((static_cast<double>(v) - static_cast<double>(a)) /
                                      (static_cast<double>(b) - static_cast<double>(a))));
}

// angle1 - angle2 the short way round, in degrees, for angles in 0..360.
inline float SubstractAngle(float angle1, float angle2) {
    return AbsMin((angle1 + 360) - angle2, angle1 - (angle2 + 360), angle1 - angle2);
}

// The sum of n terms that start at a and grow by d.
constexpr int ArithmeticSum(int a, int d, int n) { return (n * ((n - 1) * d + 2 * a)) / 2; }

// The smooth curve through p2 (t = 0) and p3 (t = 1); t runs on beyond both.
constexpr float CatmullRomLerp(float p1, float p2, float p3, float p4, float t) {
    const float t2 = t * t, t3 = t2 * t;
    return 0.5f * ((t3 - t2) * p4 +
                   ((4 * t2 - 3 * t3 + t) * p3 + ((2 * t2 - t3 - t) * p1 + (3 * t3 - 5 * t2 + 2) * p2)));
}

constexpr float CatmullRomLerpDerivative(float p1, float p2, float p3, float p4, float t) {
    const float t2 = t * t;
    return 0.5f * ((3 * t2 - 2 * t) * p4 +
                   ((8 * t - 9 * t2 + 1) * p3 + ((6 * t2 - 10 * t) * p2 + (4 * t - 3 * t2 - 1) * p1)));
}

// The t in 0..1 where the curve reaches the value, found from a guess near it.
constexpr float CatmullRomInverseLerp(float p1, float p2, float p3, float p4, float searchedValue,
                                      float guess) {
    float t = guess;
    for (int i = 0; i < 7; i++) {
        const float slope = CatmullRomLerpDerivative(p1, p2, p3, p4, t);
        if (slope == 0) break; // a flat spot leads nowhere
        t = Clamp01(t - (CatmullRomLerp(p1, p2, p3, p4, t) - searchedValue) / slope);
    }
    return t;
}

// Eases in and out over 0..1.
constexpr float Hermite(float moveTime) {
    const float c = Clamp01(moveTime);
    return c * c * (3 - (c + c));
}

// Rises from 0 to 1 over the first half of each unit, then falls from 0 to -1 over the second: whoever wants
// a pulse adds 1 to the negative values.
inline float PingPong(float val) {
    const float f = val - std::floor(val);
    return f <= 0.5f ? 2 * f : 1 - 2 * f;
}

constexpr float Avg(std::span<const float> values) {
    float sum = 0;
    for (const float v : values)
        sum += v;
    return values.empty() ? 0 : sum / static_cast<float>(values.size());
}

// The real roots of a parabola, in the order found: none, one or two. A plain value, nothing is allocated.
class NullPoints {
public:
    // Replaces what was found before. A touching parabola gives its one root twice, a straight line (a = 0)
    // its one crossing, and a level line none.
    void FindParabolaNullPoints(float a, float b, float c) {
        count = 0;
        if (a == 0) {
            if (b != 0) Add(-c / b);
            return;
        }
        const float d = (b * b) + ((a * -4) * c);
        if (!(d >= 0)) return;
        const float e = std::sqrt(d);
        Add((e - b) / (a + a));
        Add((-b - e) / (a + a));
    }

    std::span<const float> nullPts() const { return {roots.data(), count}; }

    NullPoints onlyPositive() const {
        return Select([](float root) { return root >= 0; });
    }
    NullPoints Clamp(float min, float max) const {
        return Select([=](float root) { return min <= root && root <= max; });
    }

    // 0 when there is no root.
    float Min() const { return count == 2 ? MathEx::Min(roots[0], roots[1]) : count == 1 ? roots[0] : 0; }
    float Max() const { return count == 2 ? MathEx::Max(roots[0], roots[1]) : count == 1 ? roots[0] : 0; }

private:
    void Add(float root) { roots[count++] = root; }

    template<class Test> NullPoints Select(Test test) const {
        NullPoints chosen;
        for (const float root : nullPts())
            if (test(root)) chosen.Add(root);
        return chosen;
    }

    std::array<float, 2> roots{};
    size_t count = 0;
};

inline NullPoints FindParabolaNullPoints(float a, float b, float c) {
    NullPoints points;
    points.FindParabolaNullPoints(a, b, c);
    return points;
}

} // namespace MathEx

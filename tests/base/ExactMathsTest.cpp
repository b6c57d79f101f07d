/*
 * Measures the Exact functions against the standard library's long double ones, over random inputs
 * and at the edges. Off turns each difference into units in the last place, and the first test
 * allows barely more than half a unit. The second compares special values exactly.
 */
#include "base/ExactMaths.h"
#include "base/Random.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <cmath>
#include <limits>

namespace {

constexpr float inf = std::numeric_limits<float>::infinity(), nan = std::numeric_limits<float>::quiet_NaN();

// How far off a result is, in units of the last place it has.
long double Off(float result, long double exact) {
    // An exact value beyond the largest float must come out infinite; anything else counts as
    // hugely wrong.
    if (std::isinf(static_cast<float>(exact))) return std::isinf(result) ? 0 : 1e9L;
    int exponent = 0;
    std::frexp(exact, &exponent);
    // frexp gives a fraction from 0.5 up to 1, so the unit is 2^(exponent - 24): for 1.0 the
    // exponent is 1 and the unit 2^-23. The max holds it at 2^-149 for denormal results, which all
    // share that spacing.
    return std::fabs(result - exact) / std::ldexp(1.0L, std::max(exponent, FLT_MIN_EXP) - FLT_MANT_DIG);
}

// Half a unit is what rounding once costs; the little more is for results half way between two floats.
constexpr long double half = 0.500001L;

TEST(ExactMaths, StaysWithinHalfAUnitInTheLastPlace) {
    // The range of exp runs from results that round to 0 to those that overflow.
    const struct {
        const char* name;
        float (*ours)(float);
        long double (*exact)(long double);
        float from, to;
    } functions[] = {
        {"sin", Exact::Sin, std::sin, -10, 10},  {"far sin", Exact::Sin, std::sin, -1e6f, 1e6f},
        {"cos", Exact::Cos, std::cos, -10, 10},  {"far cos", Exact::Cos, std::cos, -1e6f, 1e6f},
        {"tan", Exact::Tan, std::tan, -10, 10},  {"exp", Exact::Exp, std::exp, -104, 89},
        {"log", Exact::Log, std::log, 0, 3},     {"far log", Exact::Log, std::log, 0, 3e38f},
        {"asin", Exact::Asin, std::asin, -1, 1}, {"acos", Exact::Acos, std::acos, -1, 1},
    };
    // A fixed seed, so a failing input comes up again in the next run.
    Random random(1);
    for (const auto& f : functions)
        for (int i = 0; i < 100000; i++) {
            const float x = random.Range(f.from, f.to);
            ASSERT_LE(Off(f.ours(x), f.exact(x)), half) << f.name << ' ' << x;
        }
    for (int i = 0; i < 100000; i++) {
        // Odd rounds stay near 1, even ones reach far out. For Atan2, `x - 1` also gives negative
        // values, and so all four quadrants.
        const float x = random.Range(0.0f, i % 2 ? 2.0f : 1e10f), y = random.Range(-5.0f, 5.0f);
        ASSERT_LE(Off(Exact::Pow(x, y), std::pow(static_cast<long double>(x), static_cast<long double>(y))),
                  half)
            << x << ' ' << y;
        ASSERT_LE(Off(Exact::Atan2(y, x - 1),
                      std::atan2(static_cast<long double>(y), static_cast<long double>(x - 1))),
                  half)
            << y << ' ' << x;
        // Must be the very same floats as from the single calls, not just close ones.
        const auto both = Exact::SinCos(y);
        ASSERT_TRUE(both.sine == Exact::Sin(y) && both.cosine == Exact::Cos(y));
    }
}

TEST(ExactMaths, KnowsTheEdges) {
    const struct {
        float result, expected;
    } cases[] = {
        {Exact::Pow(0, 0), 1},     {Exact::Pow(0, 2), 0},
        {Exact::Pow(0, -2), inf},  {Exact::Pow(-2, 3), -8},
        {Exact::Pow(-2, 2), 4},    {Exact::Pow(2, 0.5f), 1.41421356f},
        {Exact::Pow(inf, -1), 0},  {Exact::Pow(2, 1000), inf},
        {Exact::Pow(2, -1000), 0}, {Exact::Exp(1000), inf},
        {Exact::Exp(-1000), 0},    {Exact::Exp(0), 1},
        {Exact::Log(0), -inf},     {Exact::Log(1), 0},
        {Exact::Acos(1), 0},       {Exact::Atan2(0, -1), 3.14159265f},
        {Exact::Atan2(0, 0), 0},   {Exact::Atan2(inf, inf), 0.78539816f},
    };
    for (const auto& c : cases)
        EXPECT_EQ(c.result, c.expected);
    // NaN equals nothing, itself included, so these cannot stand in the table above.
    for (const float result : {Exact::Sin(inf), Exact::Cos(nan), Exact::Log(-1), Exact::Pow(-2, 0.5f),
                               Exact::Pow(nan, 1), Exact::Exp(nan), Exact::Acos(2), Exact::Asin(nan)})
        EXPECT_TRUE(std::isnan(result));
    EXPECT_LE(std::fabs(Exact::Sin(1e30f)), 1); // some angle, the same everywhere
}

} // namespace

/*
 * Widens each float to double, brings it into a small interval, sums a series there and rounds to
 * float on return. Sin, Cos, SinCos and Tan share Reduce, Pow goes through LogOf and ExpOf, and
 * Asin and Acos through Atan2Of. The functions in Exact sort out infinities and the like first,
 * because the helpers for logarithm and reduction expect finite numbers. Regrouping a sum can
 * change the last bits of a result.
 */
#include "base/ExactMaths.h"

#include <cmath>
#include <cstdint>
#include <limits>

// Only +, -, *, /, sqrt and floor in double precision: IEEE arithmetic gives their bits on every machine. The
// polynomials are Taylor series on small intervals, good to about 1e-16.
namespace {

constexpr double pi = 3.141592653589793;
constexpr double halfPi = pi / 2;
constexpr double ln2 = 0.6931471805599453;

struct Reduced {
    double rest; // in [-pi/4, pi/4]
    int quarter; // quarter turns taken off, modulo 4
};

Reduced Reduce(double x) {
    if (std::fabs(x) <= pi / 4) return {x, 0};
    // Up to a million the turn count stays below 2^20, and 20 + 33 bits fit the 53 of a double.
    // Larger angles are folded first, at the price of the rounding in 2 * pi.
    if (std::fabs(x) > 1e6) x = std::fmod(x, 2 * pi);
    // pi/2 in two pieces of 33 bits and a remainder, so that the product with a turn count is exact.
    constexpr double head = 1.57079632673412561417e+00, middle = 6.07710050630396597660e-11,
                     tail = 2.02226624879595063154e-21;
    // The nearest count of quarter turns: x = 2 gives floor(1.27 + 0.5) = 1 and a rest of about
    // 0.429, so the sine of 2 is the cosine of 0.429.
    const double turns = std::floor(x * (2 / pi) + 0.5);
    const double rest = ((x - turns * head) - turns * middle) - turns * tail;
    // The mask also suits negative counts: -1 gives 3.
    return {rest, static_cast<int>(static_cast<int64_t>(turns) & 3)};
}

// Pairs of terms are joined first, so that the processor can work on several at once.
double SinSeries(double x) {
    constexpr double c3 = -1.0 / 6, c5 = 1.0 / 120, c7 = -1.0 / 5040, c9 = 1.0 / 362880,
                     c11 = -1.0 / 39916800, c13 = 1.0 / 6227020800.0, c15 = -1.0 / 1307674368000.0;
    const double q = x * x, q2 = q * q, q4 = q2 * q2;
    return x + x * q * (((c3 + c5 * q) + (c7 + c9 * q) * q2) + ((c11 + c13 * q) + c15 * q2) * q4);
}

double CosSeries(double x) {
    constexpr double c2 = -1.0 / 2, c4 = 1.0 / 24, c6 = -1.0 / 720, c8 = 1.0 / 40320, c10 = -1.0 / 3628800,
                     c12 = 1.0 / 479001600, c14 = -1.0 / 87178291200.0;
    const double q = x * x, q2 = q * q, q4 = q2 * q2;
    return 1 + q * (((c2 + c4 * q) + (c6 + c8 * q) * q2) + ((c10 + c12 * q) + c14 * q2) * q4);
}

double SinOf(Reduced r) {
    // An odd quarter swaps sine for cosine; quarters 2 and 3 turn the sign.
    const double value = r.quarter & 1 ? CosSeries(r.rest) : SinSeries(r.rest);
    return r.quarter & 2 ? -value : value;
}

// The cosine is the sine a quarter turn further on.
double CosOf(Reduced r) { return SinOf({r.rest, (r.quarter + 1) & 3}); }

double ExpOf(double x) {
    // Beyond these limits the result overflows a double or rounds to zero; they also keep n small
    // enough for the cast to int.
    if (x > 710) return std::numeric_limits<double>::infinity();
    if (x < -745) return 0;
    // Splits x into n * ln2 + r with r within about 0.347 of zero, so the result is e^r * 2^n. For
    // x = 1, n is 1 and r about 0.307: 1.359 * 2 = 2.718.
    const double n = std::floor(x / ln2 + 0.5);
    const double r = (x - n * 6.93147180369123816490e-01) - n * 1.90821492927058770002e-10;
    double sum = 1;
    for (int k = 12; k > 0; k--)
        sum = 1 + sum * r * (1.0 / k);
    return std::ldexp(sum, static_cast<int>(n));
}

double LogOf(double x) { // x > 0 and finite
    int exponent = 0;
    double m = std::frexp(x, &exponent); // in [0.5, 1)
    // Centres m around 1, which keeps s within about 0.172 and the series short. For x = 8, m =
    // 0.5 and exponent = 4 become 1 and 3, so the result is 3 * ln2.
    if (m < 0.7071067811865476) m *= 2, exponent--;
    const double s = (m - 1) / (m + 1), q = s * s;
    double sum = 0;
    for (int k = 23; k > 0; k -= 2)
        sum = sum * q + 1.0 / k;
    return exponent * ln2 + 2 * s * sum;
}

double AtanOf(double t) { // t in [0, 1]
    constexpr double steps[] = {0, 0.24497866312686414, 0.4636476090008061, 0.6435011087932844, pi / 4};
    // Picks the nearest quarter c and adds the arctangent of the remaining z, at most 1/8 in size.
    // For t = 0.6, c = 0.5 and z = 0.1 / 1.3.
    const int k = static_cast<int>(t * 4 + 0.5);
    const double c = k * 0.25, z = (t - c) / (1 + t * c), q = z * z;
    double sum = 0;
    for (int n = 17; n > 0; n -= 2)
        sum = 1.0 / n - q * sum;
    return steps[k] + z * sum;
}

double Atan2Of(double y, double x) {
    const double ay = std::fabs(y), ax = std::fabs(x);
    if (std::isnan(ax) || std::isnan(ay)) return NAN;
    if (ax == 0 && ay == 0) return 0;
    // The smaller is divided by the larger to stay in [0, 1]. Equal sizes go first, as two
    // infinities would divide to NaN.
    double angle = ay == ax ? pi / 4 : ay < ax ? AtanOf(ay / ax) : halfPi - AtanOf(ax / ay);
    if (x < 0) angle = pi - angle;
    return y < 0 ? -angle : angle;
}

} // namespace

namespace Exact {

float Sin(float x) { return std::isfinite(x) ? static_cast<float>(SinOf(Reduce(x))) : NAN; }
float Cos(float x) { return std::isfinite(x) ? static_cast<float>(CosOf(Reduce(x))) : NAN; }

SineAndCosine SinCos(float x) {
    if (!std::isfinite(x)) return {NAN, NAN};
    const Reduced r = Reduce(x);
    return {static_cast<float>(SinOf(r)), static_cast<float>(CosOf(r))};
}

float Tan(float x) {
    if (!std::isfinite(x)) return NAN;
    const Reduced r = Reduce(x);
    return static_cast<float>(SinOf(r) / CosOf(r));
}

float Exp(float x) { return std::isnan(x) ? x : static_cast<float>(ExpOf(x)); }

float Log(float x) {
    if (std::isnan(x) || x < 0) return NAN;
    if (x == 0) return -std::numeric_limits<float>::infinity();
    return std::isinf(x) ? x : static_cast<float>(LogOf(x));
}

float Pow(float base, float exponent) {
    if (exponent == 0 || base == 1) return 1;
    if (std::isnan(base) || std::isnan(exponent)) return NAN;
    const bool whole = std::floor(exponent) == exponent;
    if (base < 0 && !whole) return NAN;
    // Floats from 2^24 on are even whole numbers, so the size test loses nothing and keeps the
    // cast in range.
    const bool odd = whole && std::fabs(exponent) < 16777216 && (static_cast<int64_t>(exponent) & 1);
    const double size = std::fabs(base);
    if (size == 0) return exponent < 0 ? std::numeric_limits<float>::infinity() : 0;
    const double value = std::isinf(size) ? (exponent < 0 ? 0 : size) : ExpOf(LogOf(size) * exponent);
    return static_cast<float>(base < 0 && odd ? -value : value);
}

float Atan2(float y, float x) { return static_cast<float>(Atan2Of(y, x)); }
float Asin(float x) {
    const double v = x;
    // Beyond -1 to 1 the root is NaN, and Atan2Of hands that on.
    return static_cast<float>(Atan2Of(v, std::sqrt((1 - v) * (1 + v))));
}
float Acos(float x) {
    const double v = x;
    return static_cast<float>(Atan2Of(std::sqrt((1 - v) * (1 + v)), v));
}

} // namespace Exact

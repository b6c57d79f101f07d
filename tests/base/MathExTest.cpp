/*
 * Pins down the number, range and vector helpers with small cases worked out by hand. Many of them
 * mark where a helper clamps and where it runs on, or what it gives for an empty range or no
 * solution. Roots and ExpectSame only shorten the comparisons.
 */
#include "base/Range.h"
#include "base/Vector3Ex.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <vector>

namespace {

// Copies the roots in the order they are found, so the tests check order and count as well.
std::vector<float> Roots(float a, float b, float c) {
    const auto roots = MathEx::FindParabolaNullPoints(a, b, c);
    return {roots.nullPts().begin(), roots.nullPts().end()};
}

// Compares each component within a few units in the last place, not exactly.
void ExpectSame(Vector3 a, Vector3 b) {
    EXPECT_FLOAT_EQ(a.x, b.x);
    EXPECT_FLOAT_EQ(a.y, b.y);
    EXPECT_FLOAT_EQ(a.z, b.z);
}

TEST(MathEx, RoundsHalvesToEvenAndSortsWhatIsNoNumberFirst) {
    EXPECT_EQ(MathEx::RoundToInt(0.5), 0);
    EXPECT_EQ(MathEx::RoundToInt(1.5), 2);
    EXPECT_EQ(MathEx::RoundToInt(2.5), 2);

    // With plain `<`, a NaN breaks the ordering a sort relies on; IsBefore gives it a place, ahead
    // of minus infinity.
    std::vector<float> scores{3, NAN, -INFINITY, 1};
    std::ranges::stable_sort(scores, MathEx::IsBefore);
    EXPECT_TRUE(std::isnan(scores[0]));
    // Leaves out the first score, as NaN would not even equal itself.
    EXPECT_EQ(std::vector<float>(scores.begin() + 1, scores.end()), (std::vector<float>{-INFINITY, 1, 3}));
}

TEST(MathEx, MapsAndRounds) {
    // First minus second, the short way round: 340 becomes -20.
    EXPECT_EQ(MathEx::SubstractAngle(350, 10), -20);
    EXPECT_EQ(MathEx::SubstractAngle(10, 350), 20);
    // 15 lies beyond the source range and is clamped to its end; an empty source range, below,
    // gives the start of the target.
    EXPECT_EQ(MathEx::MapFromRangeToRange(0, 10, 100, 200, 15), 200);
    EXPECT_EQ(MathEx::MapFromRangeToRange(3, 3, 100, 200, 15), 100);
    // First term, step and number of terms: 1 + 2 + 3 + 4 = 10.
    EXPECT_EQ(MathEx::ArithmeticSum(1, 1, 4), 10);
    EXPECT_EQ(MathEx::ArithmeticSum(0, -3, 2), -3);
    // Repeats with period 1 and goes below zero, unlike the two-argument PingPong tested with the
    // angles.
    EXPECT_EQ(MathEx::PingPong(0.25f), 0.5f);
    EXPECT_EQ(MathEx::PingPong(0.75f), -0.5f);
    EXPECT_EQ(MathEx::PingPong(1.25f), 0.5f);
    EXPECT_EQ(MathEx::Hermite(-1), 0);
    EXPECT_EQ(MathEx::Hermite(0.5f), 0.5f);
    EXPECT_EQ(MathEx::Hermite(2), 1);
    // A cast to int would give 0 here.
    EXPECT_EQ(MathEx::FloorToInt(-0.5), -1);
    EXPECT_EQ(MathEx::Min(4.0f, 3.0f, 2.0f, 1.0f), 1);
    EXPECT_EQ(MathEx::Max(1.0f, 4.0f, 2.0f, 3.0f), 4);
    // These products are far beyond what a float or even a double holds exactly, so the
    // differences must be taken as integers first: one day of four is 0.25.
    const int64_t day = 864'000'000'000;
    EXPECT_EQ(MathEx::InverseLerp(700'000 * day, 700'004 * day, 700'001 * day), 0.25f);
}

TEST(MathEx, CatmullRomGoesThroughItsPointsAndBack) {
    // The curve runs between the two middle points: 0 gives the second, 1 the third.
    EXPECT_EQ(MathEx::CatmullRomLerp(0, 1, 3, 4, 0), 1);
    EXPECT_EQ(MathEx::CatmullRomLerp(0, 1, 3, 4, 1), 3);
    // The float version runs on past 1, while the vector version below stops at its ends.
    EXPECT_GT(MathEx::CatmullRomLerp(0, 1, 3, 6, 1.5f), 3);
    const float value = MathEx::CatmullRomLerp(0, 1, 3, 4, 0.3f);
    EXPECT_NEAR(MathEx::CatmullRomInverseLerp(0, 1, 3, 4, value, 0.5f), 0.3f, 1e-6f);
    const Vector3 a{0, 0, 0}, b{1, 1, 1}, c{3, 2, 1}, d{4, 4, 4};
    ExpectSame(Vector3Ex::CatmullRomLerp(a, b, c, d, -1), b);
    ExpectSame(Vector3Ex::CatmullRomLerp(a, b, c, d, 2), c);
}

TEST(MathEx, FindsWhereAParabolaCrossesZero) {
    // The root with the positive square root comes first, and a double root is listed twice.
    EXPECT_EQ(Roots(1, 0, -4), (std::vector<float>{2, -2}));
    EXPECT_EQ(Roots(1, 2, 1), (std::vector<float>{-1, -1}));
    EXPECT_EQ(Roots(1, 0, 1), std::vector<float>{});
    // Without a square term it is a line: 2x - 4 = 0 gives the single root 2.
    EXPECT_EQ(Roots(0, 2, -4), std::vector<float>{2});
    EXPECT_EQ(Roots(0, 0, 3), std::vector<float>{});
    const auto roots = MathEx::FindParabolaNullPoints(1, 0, -4);
    EXPECT_EQ(roots.Min(), -2);
    EXPECT_EQ(roots.onlyPositive().Min(), 2);
    // Clamp drops the roots outside and does not move them: nothing lies between 3 and 4, and Max
    // of no roots is 0.
    EXPECT_EQ(roots.Clamp(-3, 0).Max(), -2);
    EXPECT_EQ(roots.Clamp(3, 4).Max(), 0);
}

TEST(Ranges, MapBothWays) {
    EXPECT_EQ((FloatRange{2, 4}.Lerp(1.5f)), 4);
    EXPECT_EQ((FloatRange{2, 4}.InverseLerp(5)), 1);
    // An empty range gives 0 instead of dividing by zero.
    EXPECT_EQ((FloatRange{0, 0}.InverseLerp(5)), 0);
    const FloatRange spin{-3, 6};
    // Negative shares scale the lower end and positive ones the upper, so 0 stays 0: -0.5 gives
    // half of -3. A share of 2 is clamped to 1.
    EXPECT_EQ(spin.LerpMinMax(-0.5f), -1.5f);
    EXPECT_EQ(spin.LerpMinMax(0), 0);
    EXPECT_EQ(spin.LerpMinMax(2), 6);
    EXPECT_EQ(spin.InverseLerpZeroCenter(-1.5f), -0.5f);
    EXPECT_EQ((FloatRange{1, 2.5f}.ToString()), "[1,2.5]");
    // One range inside the other counts as meeting, whichever is asked.
    EXPECT_TRUE((FloatRange{0, 10}.IsIntersecting({4, 5})));
    EXPECT_TRUE((FloatRange{4, 5}.IsIntersecting({0, 10})));
    EXPECT_FALSE((IntRange{4, 5}.IsIntersecting({6, 10})));
    EXPECT_EQ((IntRange{1, 3}.avg()), 2);
}

TEST(Ranges, DrawWithBothEnds) {
    Random stream{7};
    std::set<int> drawn;
    // The upper end 3 must be drawn too, unlike with the integer Random::Range.
    for (int i = 0; i < 100; i++)
        drawn.insert(IntRange{1, 3}.Random(stream));
    EXPECT_EQ(drawn, (std::set<int>{1, 2, 3}));
    // One share serves all three components, so the point lies on the diagonal: p is {1, 2, 3}
    // times its own x.
    const Vector3 p = Vector3Range{{0, 0, 0}, {1, 2, 3}}.Random(stream);
    ExpectSame(p, Vector3{1, 2, 3} * p.x);
    const Vector3Range box{{0, 0, 0}, {2, 2, 2}};
    // Counts from the given center: -0.5 goes half way from 1 down to 0. A share of 2 stops at the
    // upper corner.
    ExpectSame(box.LerpZeroCenter(-0.5f, {1, 1, 1}), {0.5f, 0.5f, 0.5f});
    ExpectSame(box.LerpZeroCenter(2, {1, 1, 1}), {2, 2, 2});
}

TEST(Vector3Ex, KnowsTheTablePlane) {
    ExpectSame(Vector3Ex::OnGround({1, 2, 3}, 0.5f), {1, 0.5f, 3});
    // A quarter turn in the plane: x and z become z and -x, and the height is dropped.
    ExpectSame(Vector3Ex::OnGroundOrthogonal({1, 2, 3}), {3, 0, -1});
    // Heights do not count: 3 and 4 give 5.
    EXPECT_EQ(Vector3Ex::HorizontalDistance({0, 5, 0}, {3, -7, 4}), 5);
    ExpectSame(Vector3Ex::RotateBasedOnFwd({0, 0, 1}, {1, 0, 0}), {-1, 0, 0});
    ExpectSame(Vector3Ex::RotateBasedOnFwd({0, 0, 1}, {0, 1, 0}), {0, 1, 0});
    // The line ends at its two points: from {-3, 0, 4} the nearest is {0, 0, 0}, and from {4, 0,
    // 4} it is {1, 0, 0}, both 3 across and 4 along z.
    EXPECT_EQ(Vector3Ex::PointToLineDistance({-3, 0, 4}, {0, 0, 0}, {1, 0, 0}), 5);
    EXPECT_EQ(Vector3Ex::PointToLineDistance({4, 0, 4}, {0, 0, 0}, {1, 0, 0}), 5);
    EXPECT_FLOAT_EQ(Vector3Ex::PointToLineDistance({1, 0, 2}, {0, 0, 0}, {4, 0, 0}), 2);
    // A point straight ahead counts as right. The next check only asks that the two sides differ.
    EXPECT_TRUE(Vector3Ex::IsRight({0, 0, 0}, {0, 0, 1}, {0, 0, 3}, Vector3Ex::up));
    EXPECT_NE(Vector3Ex::IsRight({0, 0, 0}, {0, 0, 1}, {1, 0, 0}, Vector3Ex::up),
              Vector3Ex::IsRight({0, 0, 0}, {0, 0, 1}, {-1, 0, 0}, Vector3Ex::up));
}

} // namespace

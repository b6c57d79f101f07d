#include "engine/core/Curve.h"
#include "engine/core/Easing.h"
#include "engine/core/Noise.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

TEST(Curve, RunsSmoothlyThroughItsKeysAndHoldsItsEnds) {
    const Curve curve = Curve::EaseInOut(0, 0, 1, 1);
    EXPECT_FLOAT_EQ(curve(0.25f), 0.15625f);
    EXPECT_FLOAT_EQ(curve(-3), 0);
    EXPECT_FLOAT_EQ(curve(7), 1);
    EXPECT_FLOAT_EQ(Curve::Linear(1, 10, 3, 20)(1.5f), 12.5f);
    EXPECT_FLOAT_EQ(Curve{}(0.3f), 0.3f);

    const Curve jump({{1, 5}, {0, 0}, {1, 7}, {2, 7}}); // two keys at one time: the later one from there on
    EXPECT_FLOAT_EQ(jump(1), 7);
    EXPECT_LT(jump(0.999f), 5.0f);
}

TEST(Easing, AllGoFromStartToEndWithoutAJump) {
    for (int number = 0; number < 32; number++) {
        SCOPED_TRACE(number);
        const auto easing = static_cast<Easing>(number);
        EXPECT_NEAR(Ease(easing, 2, 6, 0), 2, 0.01f);
        EXPECT_NEAR(Ease(easing, 2, 6, 1), 6, 0.01f);
        for (float t = 0; t < 1.05f; t += 0.001f)
            ASSERT_LT(std::fabs(Ease(easing, 0, 1, t + 0.001f) - Ease(easing, 0, 1, t)), 0.06f) << t;
    }
    EXPECT_FLOAT_EQ(Ease(Easing::QuadIn, 0, 1, 0.5f), 0.25f);
    EXPECT_FLOAT_EQ(Ease(Easing::CubicInOut, 0, 1, 0.25f), 0.0625f);
    EXPECT_LT(Ease(Easing::BackIn, 0, 1, 0.3f), 0.0f);
    EXPECT_GT(Ease(Easing::ElasticOut, 0, 1, 0.15f), 1.1f);
}

TEST(Noise, IsSmoothAndFillsItsRange) {
    float least = 1, most = 0;
    for (float x = -20; x < 20; x += 0.01f) {
        const float here = PerlinNoise(x, x * 0.37f);
        least = std::min(least, here);
        most = std::max(most, here);
        ASSERT_LT(std::fabs(PerlinNoise(x + 0.01f, x * 0.37f) - here), 0.03f) << x;
    }
    EXPECT_GE(least, 0);
    EXPECT_LE(most, 1);
    EXPECT_LT(least, 0.25f);
    EXPECT_GT(most, 0.75f);
    EXPECT_FLOAT_EQ(PerlinNoise(3, -4), 0.5f);
}

/*
 * Checks the normally distributed numbers and the values drawn with them. The game is built before
 * the shared distribution is fetched, and the seed is set after both, so each test starts from the
 * same draws.
 */
#include "ai/GaussDistribution.h"
#include "ai/GaussParamsExtended.h"
#include "base/Random.h"
#include "engine/TestGame.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

class Gauss : public testing::Test {
protected:
    void SetUp() override { Chance::SeedAll(7); }

    TestGame game;
    GaussDistribution& gauss = *GaussDistribution::instance();
};

TEST_F(Gauss, ScattersAsTheTableSays) {
    const auto& table = GaussDistribution::standardNormalTable();
    EXPECT_FLOAT_EQ(table[0], 0);
    EXPECT_FLOAT_EQ(table[1], 0.00399f);
    EXPECT_FLOAT_EQ(table[100], 0.34134f);
    EXPECT_FLOAT_EQ(table[309], 0.499f);
    // Both sides count: half of 0.95 is 0.475, found at entry 196, which stands for 1.96. Too high
    // a probability ends at entry 309.
    EXPECT_FLOAT_EQ(GaussDistribution::GetStandardDeviationForProbability(0.95f), 1.96f);
    EXPECT_FLOAT_EQ(GaussDistribution::GetStandardDeviationForProbability(2), 3.09f);
    EXPECT_EQ(GaussDistribution::GetStandardDeviationForProbability(0), 0);

    constexpr int draws = 20000;
    double sum = 0, squares = 0;
    int inside = 0, successes = 0;
    for (int i = 0; i < draws; i++) {
        const double value = gauss.Next();
        sum += value, squares += value * value;
        inside += std::fabs(value) < 1;
        successes += gauss.getDecissionWithSuccess(0.25f);
        EXPECT_FALSE(gauss.getDecissionWithSuccess(0));
    }
    // About four standard errors: 1 / sqrt(20000) is 0.007.
    EXPECT_NEAR(sum / draws, 0, 0.03);
    EXPECT_NEAR(squares / draws, 1, 0.04);
    EXPECT_NEAR(inside / double{draws}, 0.6827, 0.015);
    EXPECT_NEAR(successes / double{draws}, 0.25, 0.015);
}

TEST_F(Gauss, DrawsInPairsFromTheSearch) {
    // A copy is asked, so looking ahead doesn't move the generator.
    const uint32_t play = Random(Chance::Play()).Next();
    gauss.Next();
    const uint32_t afterOne = Random(Chance::Search()).Next();
    gauss.Next();
    // The second number was left over from the first draw; the third needs a new pair.
    EXPECT_EQ(Random(Chance::Search()).Next(), afterOne);
    gauss.Next();
    EXPECT_NE(Random(Chance::Search()).Next(), afterOne);
    EXPECT_EQ(Random(Chance::Play()).Next(), play);
}

TEST_F(Gauss, FollowsTheScore) {
    EXPECT_EQ((GaussParams{3, 0}.Random()), 3);
    // Without spread the draws are exact. Score -2 is half of 4 and goes half the way from 1 to 2;
    // score 1 is half of 2 and goes half the way from 1 to -1.
    const GaussParamsExtended params{1, 0, true, 2, 0, 4, true, -1, 0, 2};
    EXPECT_FLOAT_EQ(params.Random(0), 1);
    EXPECT_FLOAT_EQ(params.Random(-2), 1.5f);
    EXPECT_FLOAT_EQ(params.Random(-9), 2);
    EXPECT_FLOAT_EQ(params.Random(1), 0);
    EXPECT_FLOAT_EQ(params.visualisableValue(), 1);
}

} // namespace

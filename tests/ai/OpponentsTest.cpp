/*
 * Checks that the stored opponents have what a match needs and that their traits vary as they are
 * set. Each opponent is looked up by name in two ways, for the career and through GetPlayer. A
 * trait is then drawn 2000 times per case, and the mean is compared with the one worked out by
 * hand.
 */
#include "ai/PoolAIPlayers.h"
#include "base/Random.h"
#include "cues/PoolCueConfig.h"
#include "engine/TestGame.h"

#include <gtest/gtest.h>

namespace {

TEST(Opponents, AreReadyToPlay) {
    TestGame game;
    const PoolAIPlayers& opponents = *PoolAIPlayers::instance();
    for (const char* name : {"Beginner", "Amateur", "Pro", "Master"}) {
        const CareerPoolAIPlayer* player = opponents.GetCareerPoolAIPlayer(name);
        ASSERT_TRUE(player) << name;
        EXPECT_GT(player->cue()->speedRange.min, 0) << name; // or its softest strike would never end
        EXPECT_FALSE(player->breakShots.empty()) << name;
        const PlayerDefinition* atSnooker = opponents.GetPlayer(name);
        EXPECT_EQ(atSnooker->name, name);
        EXPECT_FALSE(atSnooker->offsets.empty() || atSnooker->potSpins.empty())
            << name; // or it finds no ball
    }
    EXPECT_EQ(opponents.GetCareerPoolAIPlayer("Nobody"), nullptr);
    // The career lookup gives null for an unknown name, but this one falls back on Beginner.
    EXPECT_EQ(opponents.GetPlayer("Nobody")->name, "Beginner");
    EXPECT_FALSE(opponents.playerAnimationSettings.empty());
}

TEST(Opponents, VaryTheirTraits) {
    TestGame game;
    Chance::SeedAll(3);
    using Distribution = RandomFloat::Distribution;
    RandomFloat trait{.val = 5, .min = 1, .max = 2, .median = 10, .sigma2 = 0.2f, .scoreRange = {-4, 2}};
    trait.medianRange = {0, 40};
    trait.sigma2Range = {0.2f, 0.2f};
    const auto mean = [&trait](Distribution distribution, float score) {
        trait.distribution = distribution;
        double sum = 0;
        for (int i = 0; i < 2000; i++)
            sum += trait.GetValue(score);
        return sum / 2000;
    };
    EXPECT_EQ(mean(Distribution::Constant, 2), 5);
    EXPECT_NEAR(mean(Distribution::Simple, 2), 1.5, 0.03);
    EXPECT_NEAR(mean(Distribution::Gauss, 2), 10, 0.01);
    EXPECT_NEAR(mean(Distribution::GaussScore, 0), 10, 0.01);
    // A score outside scoreRange counts as its end: 9 is taken as 2.
    EXPECT_NEAR(mean(Distribution::GaussScore, 9), 40, 0.01);
    EXPECT_NEAR(mean(Distribution::GaussScore, -4), 0, 0.01);
    // Score 1 lies 5/6 along the range from -4 to 2, which is 33.3 of 40. As it is half of the
    // highest score, the median 10 moves half the way there, to 21.67.
    EXPECT_NEAR(mean(Distribution::GaussScore, 1), 10 + 0.5 * (40 * 5 / 6.0 - 10), 0.01);
}

} // namespace

/*
 * Checks that a seed fixes the numbers drawn, that ranges keep their bounds, and that the streams
 * of Chance do not touch one another.
 */
#include "base/Random.h"

#include <gtest/gtest.h>

#include <set>
#include <vector>

TEST(Random, GivesTheSameNumbersOnEveryBuild) {
    Random random(1234);
    // Each draw moves the stream on, so these values hold only in this order.
    EXPECT_EQ(random.Next(), 3138188827u);
    EXPECT_EQ(random.Range(-5, 100), 57);
    EXPECT_EQ(random.Range(-2.0f, 6.0f), -0.382937014f);
    EXPECT_EQ(random.Value(), 0.306186736f);
}

TEST(Random, StaysInItsRange) {
    Random random(7);
    std::set<int> faces;
    for (int i = 0; i < 1000; i++) {
        // The upper end is left out for integers, so 1 to 7 is a die.
        faces.insert(random.Range(1, 7));
        const float share = random.Range(0.25f, 0.5f);
        ASSERT_TRUE(0.25f <= share && share <= 0.5f);
    }
    EXPECT_EQ(faces, (std::set<int>{1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(random.Range(3, 3), 3);
}

TEST(Random, LooksAndSearchNeverDisturbPlay) {
    const auto rack = [](int particles) {
        // Seeding again gives both calls of `rack` the same start, so only the extra draws could
        // make their orders differ.
        Chance::SeedAll(1234);
        std::vector<int> order;
        for (int ball = 0; ball < 15; ball++) {
            for (int i = 0; i < particles; i++)
                Chance::Looks().Value(), Chance::Search().Value(), Chance::Stamps().Next();
            order.push_back(Chance::Play().Range(0, 15));
        }
        return order;
    };
    EXPECT_EQ(rack(0), rack(500));
}

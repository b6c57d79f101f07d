#include "ai/FrameBudget.h"
#include "engine/TestGame.h"

#include <gtest/gtest.h>

// While the opponent thinks, a fast display must not miss its frames.
TEST(FrameBudget, LeavesEveryDisplayItsFrames) {
    TestTime time;
    GameClock clock(time);
    FrameBudget budget(0.006);
    for (const auto& [frames, milliseconds] : {std::pair{20.0f, 6.0}, {60.0f, 6.0}, {144.0f, 2.5}}) {
        clock.BeginFrame(1 / frames);
        EXPECT_FALSE(budget.IsSpent());
        time.Advance((milliseconds - 0.2) / 1000);
        EXPECT_FALSE(budget.IsSpent()) << frames;
        time.Advance(0.0004);
        EXPECT_TRUE(budget.IsSpent()) << frames;
    }
}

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

// Else he would think three times as long.
TEST(FrameBudget, TheGameDoesNotRestWhileSomebodyThinks) {
    TestGame game;
    game.app.restingFrameRate = 18;
    EXPECT_EQ(game.app.FrameRate(), 18);
    FrameBudget(0.006).IsSpent();
    EXPECT_EQ(game.app.FrameRate(), 60);
}

/*
 * Moves time by hand and checks what the clocks, the scheduler, delayed calls and the resource
 * pool make of it. Advance lets time pass between frames, and Frame then runs one, so expected
 * values are plain sums of the two.
 */
#include "engine/TestGame.h"
#include "foundation/core/BehaviourExtensions.h"
#include "foundation/core/KoruGameTime.h"
#include "foundation/core/KoruScheduler.h"
#include "foundation/core/RealTime.h"
#include "foundation/core/ResourcesPool.h"

#include <gtest/gtest.h>

TEST(Clocks, RealTimeLeavesOutPausesButTurnClocksDoNot) {
    TestGame game;
    game.Frame();
    game.app.SetPaused(true);
    game.time.Advance(10);
    game.app.SetPaused(false);
    // Real time must ignore the clock's scale, so even 0 leaves the 0.016 of the next frame
    // intact.
    game.app.clock.SetScale(0);
    game.Frame(0.016);
    EXPECT_NEAR(RealTime::deltaTime(), 0.016f, 1e-5f);
    // The 10 paused seconds count here: 10 + 0.016.
    EXPECT_NEAR(RealTime::deltaTimeIgnoreApplicationPause(), 10.016f, 1e-5f);
    const Ticks frame = RealTime::frameDateTime();
    game.time.Advance(1);
    // The frame's time is fixed for the whole frame; advancing in between must not shift it.
    EXPECT_EQ(RealTime::frameDateTime(), frame);

    game.app.clock.SetScale(2);
    KoruGameTime::SetGameTimescale(0);
    game.Frame(1);
    EXPECT_FLOAT_EQ(KoruGameTime::deltaTime(), 0.02f * 2 * 2); // the second since, and this frame's
}

TEST(Clocks, SchedulerRunsEachDueActionOnce) {
    TestGame game;
    std::string order;
    const Ticks now = game.time.LocalNow();
    KoruScheduler& scheduler = *KoruScheduler::instance();
    scheduler.AddListener([&] { order += "a"; }, now);
    scheduler.AddListener([&] { order += "late"; }, now + 100 * ticksPerSecond);
    scheduler.AddListener(
        [&] {
            // Already due when added, yet it waits for the next frame because the scheduler is in
            // the middle of a run.
            scheduler.AddListener([&] { order += "c"; }, now);
            order += "b";
        },
        now);
    game.Frame();
    // Of two actions due at the same time the one added last runs first, hence "ba".
    EXPECT_EQ(order, "ba");
    game.Frames(3);
    EXPECT_EQ(order, "bac");
}

TEST(Clocks, WaitAndExecuteIsImmediateWithoutTime) {
    TestGame game;
    Component& host = game.GetScene().Make("Host").Add<Component>();
    int calls = 0;
    // With no delay the action runs before the call returns, and nothing is left running.
    EXPECT_FALSE(BehaviourExtensions::WaitAndExecute(host, 0, [&] { calls++; }).IsRunning());
    EXPECT_EQ(calls, 1);
    BehaviourExtensions::WaitAndExecute(host, 0.5f, [&] { calls++; });
    // Four frames make 0.4 s, short of 0.5; two more make 0.6, clearly past it, so rounding cannot
    // decide the result.
    game.Frames(4, 0.1);
    EXPECT_EQ(calls, 1);
    game.Frames(2, 0.1);
    EXPECT_EQ(calls, 2);
}

TEST(ResourcesPool, HandsOutWhatWasFreedLast) {
    ResourcesPool<int> pool;
    int made = 0;
    const auto make = [&] { return ++made; };
    const int first = pool.Next(make), second = pool.Next(make);
    // With true the item becomes free for reuse, with false it is dropped for good, and an item
    // the pool does not know is ignored. So Next gives 1 again and then has to make 3.
    pool.Remove(first, true);
    pool.Remove(second, false);
    pool.Remove(99, true);
    EXPECT_EQ(pool.Next(make), first);
    EXPECT_EQ(pool.Next(make), 3);
    pool.Remove(first, true);
    std::vector<int> gone;
    pool.ClearAll([&](int item) { gone.push_back(item); });
    // 3 is still handed out and 1 lies free; ClearAll reports both, the one in use first.
    EXPECT_EQ(gone, (std::vector<int>{3, first}));
}

#include "engine/TestGame.h"

#include <gtest/gtest.h>

namespace {

class Host : public Component {
public:
    std::string log;
    std::function<void()> onFrame;
    void OnFrame(float) override {
        if (onFrame) std::exchange(onFrame, nullptr)();
    }

    Routine Wait(auto what, int& frame, const GameClock& clock) {
        const int start = clock.FrameCount();
        co_await what;
        frame = clock.FrameCount() - start;
    }
    Routine Counted() {
        log += '1';
        co_await NextFrame{};
        log += '2';
    }
    Routine AtOnce() {
        log += 'x';
        co_return;
    }
    Routine Three() {
        for (int i = 0; i < 3; i++)
            co_await AtOnce();
        log += 'y';
    }
    Routine Stopper() {
        log += 'a';
        StopRoutines();
        Start(Counted());
        log += 'b';
        co_await NextFrame{};
        log += 'c';
    }
    Routine Outer(RoutineHandle inner) {
        co_await inner;
        log += '!';
    }
    Routine Failing() {
        co_await NextFrame{};
        throw std::runtime_error("dropped");
    }
};

struct RoutineTest : testing::Test {
    TestGame game;
    Host& host = game.GetScene().Make("Host").Add<Host>();

    void InFrameStep(std::function<void()> action, double seconds = 0.1) {
        host.onFrame = std::move(action);
        game.Frame(seconds);
    }
};

TEST_F(RoutineTest, NextFrameNeverComesInTheSameOne) {
    game.Frame();
    InFrameStep([&] { host.Start(host.Counted()); });
    EXPECT_EQ(host.log, "1");
    game.Frame();
    EXPECT_EQ(host.log, "12");
}

TEST_F(RoutineTest, AwaitedRoutinesThatEndAtOnceCostNoFrame) {
    host.Start(host.Three());
    EXPECT_EQ(host.log, "xxxy");
}

TEST_F(RoutineTest, StoppingFromInsideRunsOnToTheNextWait) {
    host.Start(host.Stopper());
    EXPECT_EQ(host.log, "a1b");
    game.Frames(3);
    EXPECT_EQ(host.log, "a1b2");
}

TEST_F(RoutineTest, WaitsFollowTheirClocks) {
    const auto wait = [&](auto what) {
        auto frames = std::make_shared<int>(-1);
        InFrameStep([&, what, frames] { host.Start(host.Wait(what, *frames, game.app.clock)); });
        for (int i = 0; i < 40 && *frames < 0; i++)
            game.Frame(0.1);
        host.StopRoutines();
        return *frames;
    };
    game.app.clock.SetScale(0.5f);
    EXPECT_EQ(wait(Seconds{0.98f}), 20);
    EXPECT_EQ(wait(RealSeconds{0.95f}), 10);
    EXPECT_EQ(wait(Seconds{0}), 1);
    EXPECT_EQ(wait(RealSeconds{0}), 0);
    game.app.clock.SetScale(0);
    EXPECT_EQ(wait(Seconds{0.98f}), -1);
    EXPECT_EQ(wait(RealSeconds{0.95f}), 10);
    EXPECT_EQ(wait(EndOfFrame{}), 0);
}

TEST_F(RoutineTest, AWaitForAnotherRoutineEndsHoweverThatEnds) {
    RoutineHandle inner = host.Start(host.Counted());
    host.Start(host.Outer(inner));
    game.Frame();
    EXPECT_EQ(host.log, "12!");
    inner = host.Start(host.Counted());
    host.Start(host.Outer(inner));
    inner.Stop();
    game.Frame();
    EXPECT_EQ(host.log, "12!1!");
}

TEST_F(RoutineTest, HidingTheObjectEndsItsRoutines) {
    Log::Capture log;
    const RoutineHandle handle = host.Start(host.Counted());
    host.Owner().SetActive(false);
    EXPECT_FALSE(handle.IsRunning());
    host.Start(host.Counted());
    EXPECT_EQ(host.log, "1");
    EXPECT_TRUE(log.Contains("warning: ")) << log.lines;
}

TEST_F(RoutineTest, SteppedByHandItAnswersFalseForEver) {
    Routine routine = host.Counted();
    EXPECT_TRUE(routine.Step());
    EXPECT_FALSE(routine.Step());
    EXPECT_FALSE(routine.Step());
    EXPECT_EQ(host.log, "12");
}

TEST_F(RoutineTest, AnErrorEndsOneRoutineOnly) {
    Log::Capture log;
    const RoutineHandle failing = host.Start(host.Failing());
    host.Start(host.Counted());
    game.Frame();
    EXPECT_FALSE(failing.IsRunning());
    EXPECT_TRUE(log.Contains("dropped"));
    EXPECT_EQ(host.log, "12");
}

TEST_F(RoutineTest, AConditionMayFailOrEndItsOwnRoutine) {
    Log::Capture log;
    int frames = -1, asked = 0;
    const auto wait = [&](std::function<void()> act) {
        return host.Start(host.Wait(Until{[&asked, act, first = true]() mutable {
                                        if (!std::exchange(first, false)) act();
                                        asked++;
                                        return false;
                                    }},
                                    frames, game.app.clock));
    };
    const RoutineHandle failing = wait([] { throw std::runtime_error("no ball"); });
    const RoutineHandle ending = wait([&] { host.StopRoutines(); });
    game.Frames(3);
    EXPECT_FALSE(failing.IsRunning());
    EXPECT_FALSE(ending.IsRunning());
    EXPECT_TRUE(log.Contains("no ball"));
    EXPECT_EQ(asked, 3);
    EXPECT_EQ(frames, -1);
}

TEST(Events, ThatNeverComeForgetWhoHasLeft) {
    Event<> event;
    const auto held = std::make_shared<int>();
    for (int i = 0; i < 1000; i++)
        const Subscription brief = event.Subscribe([held] {});
    EXPECT_LT(held.use_count(), 10);
}

TEST(Events, ListenersMayComeAndGoDuringACall) {
    struct Listener {
        std::string* log;
        char name;
        std::function<void()> act;
        void Hear() {
            *log += name;
            if (act) act();
        }
    };
    Log::Capture errors;
    std::string log;
    Event<> event;
    Listener x{&log, 'x', {}}, y{&log, 'y', {}}, z{&log, 'z', {}};
    x.act = [&] {
        event.Remove(&z, &Listener::Hear);
        throw std::runtime_error("x fell");
    };
    for (Listener* listener : {&x, &y, &z})
        event.Add(listener, &Listener::Hear);
    event();
    EXPECT_EQ(log, "xy");
    EXPECT_TRUE(errors.Contains("x fell"));
    event.Remove(&y, &Listener::Hear);
    event.Add(&y, &Listener::Hear);
    event.Remove(&x, &Listener::Hear);
    log.clear();
    event();
    EXPECT_EQ(log, "y");
    {
        const Subscription own = event.Subscribe([&] { log += 's'; });
        event();
    }
    event();
    EXPECT_EQ(log, "yysy");
}

} // namespace

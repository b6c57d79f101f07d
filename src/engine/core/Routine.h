#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>

struct RoutineRun;

// Work that spans frames, written as a coroutine. What it can wait for:
struct NextFrame {};  // the next frame, never later in the same one
struct EndOfFrame {}; // after the layout of this frame
struct Seconds {
    float seconds;
}; // game time; 0 costs one frame
struct RealSeconds {
    float seconds;
}; // runs on while the game is slowed; 0 costs none
struct Until {
    std::function<bool()> condition;
}; // tested at once, then every frame. Name it first: `const Until hasCome{[=] {...}}; co_await hasCome;`
// ... or another routine: one that ends at once costs no frame.

// Tells whether a started routine still runs, whatever ended it. Waiting for one that is stopped ends too.
class RoutineHandle {
public:
    bool IsRunning() const;
    void Stop() const; // from inside too: it then runs on to its next wait and is never resumed

private:
    friend class Routine;
    friend class Routines;
    std::shared_ptr<RoutineRun> run;
};

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept;
    Routine& operator=(Routine&& other) noexcept;
    ~Routine();

    // For owners who step by hand instead of starting it: resumes once, whatever the wait was. False when it
    // has ended, however often it is asked.
    bool Step();

private:
    friend class Routines;
    friend struct RoutineRun;
    explicit Routine(Frame frame) : frame(frame) {}

    Frame frame;
    std::shared_ptr<RoutineRun> byHand;
};

// One started routine: the chain of coroutines that await each other, and what the innermost one waits for.
struct RoutineRun {
    struct Wait {
        enum class Kind {
            NextFrame,
            EndOfFrame,
            Seconds,
            RealSeconds,
            Condition,
            Other
        } kind = Kind::NextFrame;
        float seconds = 0;
        std::function<bool()> condition;
        std::shared_ptr<RoutineRun> other;
    };

    explicit RoutineRun(Routine routine);
    void Resume(); // to the next wait, or to the end
    void Stop();
    void End(); // frees the coroutines

    Routine routine;
    Routine::Frame innermost;
    Wait wait;
    bool running = false, stopped = false, finished = false;

    // For the frame loop.
    const void* owner = nullptr;
    int frame = 0, pass = 0;
    double due = 0;
    float waited = 0;
};

struct Routine::promise_type {
    promise_type() {} // declared: an aggregate would silently swallow the routine's first argument

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    struct Final {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Frame ended) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }

    struct Pause {
        RoutineRun::Wait wait;
        bool ready = false;
        bool await_ready() const { return ready; }
        void await_suspend(Frame frame) { frame.promise().run->wait = std::move(wait); }
        void await_resume() const {}
    };
    struct Inner {
        Routine routine;
        bool await_ready() const { return false; }
        Frame await_suspend(Frame outer);
        void await_resume();
    };

    using Kind = RoutineRun::Wait::Kind;
    Pause await_transform(NextFrame) { return {{Kind::NextFrame, 0, {}, {}}}; }
    Pause await_transform(EndOfFrame) { return {{Kind::EndOfFrame, 0, {}, {}}}; }
    Pause await_transform(Seconds wait) { return {{Kind::Seconds, wait.seconds, {}, {}}}; }
    Pause await_transform(RealSeconds wait) {
        return {{Kind::RealSeconds, wait.seconds, {}, {}}, !(wait.seconds > 0)};
    }
    Pause await_transform(const Until& wait) {
        auto condition = wait.condition;
        const bool ready = condition();
        return {{Kind::Condition, 0, std::move(condition), {}}, ready};
    }
    // g++ 12 destroys twice what is made within a co_await and owns something, as a lambda with a pointer.
    Pause await_transform(Until&& unnamed) = delete;
    Pause await_transform(const RoutineHandle& handle);
    Inner await_transform(Routine inner) { return {std::move(inner)}; }

    RoutineRun* run = nullptr;
    Frame outer;
    std::exception_ptr error;
};

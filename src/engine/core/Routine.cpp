#include "engine/core/Routine.h"

#include "engine/core/Guarded.h"

#include <utility>

bool RoutineHandle::IsRunning() const { return run && !run->finished && !run->stopped; }

void RoutineHandle::Stop() const {
    if (run) run->Stop();
}

Routine::Routine(Routine&& other) noexcept
    : frame(std::exchange(other.frame, nullptr)), byHand(std::move(other.byHand)) {}

Routine& Routine::operator=(Routine&& other) noexcept {
    std::swap(frame, other.frame);
    std::swap(byHand, other.byHand);
    return *this;
}

Routine::~Routine() {
    if (frame) frame.destroy();
    if (byHand) byHand->Stop();
}

bool Routine::Step() {
    if (frame) byHand = std::make_shared<RoutineRun>(std::move(*this));
    if (!byHand || byHand->finished) return false;
    const std::shared_ptr<RoutineRun> run = byHand; // the step may destroy this object
    run->Resume();
    return !run->finished;
}

RoutineRun::RoutineRun(Routine started) : routine(std::move(started)), innermost(routine.frame) {
    innermost.promise().run = this;
}

void RoutineRun::Resume() {
    if (finished || running) return;
    running = true;
    innermost.resume();
    running = false;
    if (routine.frame && routine.frame.done()) {
        if (const std::exception_ptr error = routine.frame.promise().error) {
            try {
                std::rethrow_exception(error);
            } catch (...) {
                LogEscapedError("Routine");
            }
        }
        End();
    } else if (stopped) {
        End();
    }
}

void RoutineRun::Stop() {
    stopped = true;
    if (!running) End();
}

void RoutineRun::End() {
    finished = true;
    wait = {};
    const Routine freed = std::move(routine);
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Frame ended) noexcept {
    const Frame outer = ended.promise().outer;
    if (!outer) return std::noop_coroutine();
    ended.promise().run->innermost = outer;
    return outer;
}

Routine::Frame Routine::promise_type::Inner::await_suspend(Frame outer) {
    promise_type& inner = routine.frame.promise();
    inner.run = outer.promise().run;
    inner.outer = outer;
    inner.run->innermost = routine.frame;
    return routine.frame;
}

void Routine::promise_type::Inner::await_resume() {
    if (const std::exception_ptr error = routine.frame.promise().error) std::rethrow_exception(error);
}

Routine::promise_type::Pause Routine::promise_type::await_transform(const RoutineHandle& handle) {
    return {{Kind::Other, 0, {}, handle.run}, !handle.IsRunning()};
}

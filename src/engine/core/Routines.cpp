/*
 * Drives the started routines. One pass serves the frame and one its end; each goes through the
 * list in order of start and resumes those whose wait is over up to their next wait. Resume stamps
 * a run with the frame, pass and times that IsDue later measures the wait against. Only RunFrame
 * shortens the list, after its pass, so the loops can go by index while routines start others.
 */
#include "engine/core/Routines.h"

#include "engine/core/GameClock.h"
#include "engine/core/Guarded.h"

#include <cassert>

namespace {

Routines* currentRoutines = nullptr;

// A condition may end its own routine, which must live until the answer is there. One that fails ends it,
// too.
bool Holds(RoutineRun& run) {
    bool holds = false;
    // While this is set, RunPass and Resume pass the run over, so a condition that sets off other
    // routines cannot re-enter its own.
    run.running = true;
    try {
        holds = run.wait.condition();
    } catch (...) {
        LogEscapedError("Routine");
        run.stopped = true;
    }
    run.running = false;
    if (run.stopped) run.End();
    return holds && !run.finished;
}

} // namespace

Routines::Routines(const GameClock& clock) : clock(clock), previous(currentRoutines) {
    // The newest instance is current and the destructor puts back the one before, so instances
    // must go in reverse order of their making.
    currentRoutines = this;
}

Routines::~Routines() {
    // The size is read anew each time, so routines started by the stopping of others are stopped
    // too.
    for (size_t i = 0; i < runs.size(); i++)
        runs[i]->Stop();
    currentRoutines = previous;
}

Routines& Routines::Current() {
    assert(currentRoutines);
    return *currentRoutines;
}

void Routines::Start(RoutineHandle& handle, Routine routine, const Component* owner) {
    const auto run = std::make_shared<RoutineRun>(std::move(routine));
    run->owner = owner;
    // Set before the first Resume, so that the routine can already be stopped through its handle
    // in its opening stretch.
    handle.run = run;
    runs.push_back(run);
    Resume(run);
}

void Routines::StopAll(const Component& owner) {
    for (size_t i = 0, count = runs.size(); i < count && i < runs.size(); i++)
        if (runs[i]->owner == &owner) std::shared_ptr(runs[i])->Stop();
}

void Routines::RunFrame() {
    RunPass(false);
    std::erase_if(runs, [](const auto& run) { return run->finished; });
}

void Routines::RunEndOfFrame() { RunPass(true); }

void Routines::RunPass(bool endOfFrame) {
    pass++;
    for (size_t i = 0, count = runs.size(); i < count; i++) {
        const std::shared_ptr<RoutineRun> run = runs[i];
        if (!run->finished && !run->running && IsDue(*run, endOfFrame)) Resume(run);
    }
}

bool Routines::IsDue(RoutineRun& run, bool endOfFrame) const {
    using Kind = RoutineRun::Wait::Kind;
    // A run resumed early in this pass, because the one it waited for ended, may now wait for
    // EndOfFrame; its stamp equals the pass, so it waits for a later one.
    if (endOfFrame) return run.wait.kind == Kind::EndOfFrame && run.pass != pass;
    if (run.frame == clock.FrameCount()) return false;
    switch (run.wait.kind) {
    case Kind::NextFrame:
        return true;
    case Kind::EndOfFrame:
        return false;
    case Kind::Seconds:
        return clock.ExactTime() >= run.due - 1e-6;
    case Kind::RealSeconds:
        if (run.waited >= run.wait.seconds) return true;
        // Resume has already counted one delta. With deltas of 0.25 and a wait of 0.5, waited is
        // 0.25 at first and 0.5 after the next frame, and the frame after that resumes.
        run.waited += clock.RealDelta();
        return false;
    case Kind::Condition:
        return Holds(run);
    case Kind::Other:
        return run.wait.other->finished || run.wait.other->stopped;
    }
    return false;
}

void Routines::Resume(const std::shared_ptr<RoutineRun>& run) {
    run->Resume();
    if (!run->finished) {
        run->frame = clock.FrameCount();
        run->pass = pass;
        run->due = clock.ExactTime() + run->wait.seconds;
        run->waited = clock.RealDelta();
        return;
    }
    // Whoever waited for it goes on in the same step.
    for (size_t i = 0, count = runs.size(); i < count; i++) {
        const std::shared_ptr<RoutineRun> waiting = runs[i];
        if (!waiting->finished && !waiting->running && waiting->wait.other == run) Resume(waiting);
    }
}

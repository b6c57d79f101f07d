#pragma once

#include "engine/core/Routine.h"

#include <vector>

class Component;
class GameClock;

// Runs all started routines, in the order of their starts.
class Routines {
public:
    explicit Routines(const GameClock& clock);
    ~Routines();
    static Routines& Current();

    void Start(RoutineHandle& handle, Routine routine, const Component* owner);
    void StopAll(const Component& owner); // those that it starts afterwards live

    void RunFrame();
    void RunEndOfFrame();

private:
    bool IsDue(RoutineRun& run, bool endOfFrame) const;
    void Resume(const std::shared_ptr<RoutineRun>& run);
    void RunPass(bool endOfFrame);

    const GameClock& clock;
    Routines* previous;
    std::vector<std::shared_ptr<RoutineRun>> runs;
    int pass = 0;
};

#pragma once

#include "match/MatchController.h"

class StateSerializerBase;

// A match on this device whose turns pass as written states, as if a server handed them on: each comes back
// from its bytes, a moment later.
class PoolMatchStateSerialized : public MatchController {
public:
    FIELDS(PoolMatchStateSerialized, MatchController)

    float lagDurationSeconds = 0.2f;
    std::shared_ptr<StateSerializerBase> lastState; // the match could go on from here

    void SumbitNewState(std::shared_ptr<KoruISerializableObject> newState) override;

private:
    Routine HandOn(std::shared_ptr<StateSerializerBase> state);

    RoutineHandle lag; // only the newest state is on its way
};

#pragma once

#include "match/MatchController.h"

class SnookerState;
class StateSerializerBase;

// A match on this device whose strikes and turns all pass through a written record of the match. It could go
// on anywhere from the start of its last turn.
class PoolMatchState : public MatchController {
public:
    FIELDS(PoolMatchState, MatchController)

    std::shared_ptr<StateSerializerBase> lastState;

    void PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnStateChangedStartTurn(const StartTurnParams& turnParams) override;

protected:
    virtual void HandOn(SnookerState& state); // to the rules, which carry it out
};

#pragma once

#include "rules/eightball/ActionEightBallGameType.h"
#include "rules/states/WrittenGameType.h"

// Eight-ball and nine-ball as written states.
class StatePoolGameType : public WrittenGameType<ActionEightBallGameType, PoolGameState> {
public:
    FIELDS(StatePoolGameType, Component)

    void OnTrickshot(const std::vector<TrickShotResult>& results) override;

protected:
    void OnFrame(float seconds) override;

private:
    void WriteBreak(PoolGameState& first) const override;
    void GoOn(PoolPlayerBase& striker, const Verdict& verdict) override;
    void ShowDecidingShot(const StateRef& next);
    void GoOnAfterTimeout() override;
    bool IsPocketCalled() const; // in the turn to come

    void SetTable(const PoolGameState& shown) override;
    void ShowShot(const ShownShot& shot) override;
    void StartNewTurn(const PoolGameState& shown) override;
    MatchDisplay::Moment MomentOf(const PoolGameState& shown, const StartTurnParams& turn) const;
    void OnTurnBegun() override; // shows the run of balls

    void ShowClock(const ShownClock& clock) override;
};

#pragma once

#include "engine/data/Fields.h"
#include "rules/framework/LiveGameType.h"

// One player alone with two reds, which come back when they were potted: no score, no fouls, no clock, no
// end.
class PracticeSnookerGameType : public LiveGameType {
public:
    FIELDS(PracticeSnookerGameType, Component)

    int numActiveRedBalls() const;
    void StopPractice();

    void StartGame() override { StartTurn(); }
    void OnShotComplete() override;
    void ContinueFromShot(ContinueFromPointOption, PositionBoundsType) override { StartTurn(); }
    using PoolGameType::FillAvailableBalls;
    void FillAvailableBalls(PoolBalls& balls, HitInfo& hit, PoolPlayerBase* activePlayer) override;

private:
    void SeatPlayers() override;
    void LayBalls() override;
    void SetUpDisplay() override;
    MatchDisplay::ScoreBoard& Board() const override;
    bool IsJudged() const override { return false; }
    void RunTurnClock(float) override {}
    void StartTurn();

    PoolBalls redBalls;
};

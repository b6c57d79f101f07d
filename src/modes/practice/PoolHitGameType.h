#pragma once

#include "play/display/ScoreBoard.h"
#include "rules/framework/LiveGameType.h"

// Free hitting: fifteen balls, nobody who counts, and no foul. When the last ball is down, the player is led
// back.
class PoolHitGameType : public LiveGameType {
public:
    int ballsCount = 15;
    float ballDistance = 0.001f;   // more than two balls need
    float randomDistance = 0.002f; // within which each lies
    FIELDS(PoolHitGameType, Component, ballsCount, ballDistance, randomDistance)

    void StartGame() override { StartTurn(); }
    void OnShotComplete() override { StartTurn(); }

protected:
    void LayBalls() override;
    virtual void StartTurn();

private:
    void SeatPlayers() override;
    void RackUpBalls();
    MatchDisplay::ScoreBoard& Board() const override { return noBoard; }
    void RunTurnClock(float) override {}

    mutable MatchDisplay::ScoreBoard noBoard;
};

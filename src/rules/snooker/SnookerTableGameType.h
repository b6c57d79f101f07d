#pragma once

#include "rules/framework/LiveGameType.h"

// What all frames of snooker share, however they are judged: the balls on their spots and the boards.
class SnookerTableGameType : public LiveGameType {
public:
    void SetUpGame(int startingPlayer) override;
    int GetScore() const override { return GetScoreForPlayer(0); }
    int BallInGameCount() const; // without the cue ball
    bool IsAnyBallInGame() const { return BallInGameCount() > 0; }

protected:
    Vector3 CueBallPlace() const; // in the D, beside the brown
    void LayBalls() override;
    void SetUpDisplay() override;
    void ShowActivePlayer() const override;
    MatchDisplay::ScoreBoard& Board() const override;
    std::string WorthOf(const PoolBall& ball) const override;
    void ShowScores();
    void ShowBreak(const PlayerBreak* visit); // of the active player
    void ShowLabel(const std::string& text) const;
};

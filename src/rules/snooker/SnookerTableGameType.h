#pragma once

#include "rules/framework/LiveGameType.h"
#include "rules/snooker/SnookerScore.h"

// What all frames of snooker share, however they are judged: the balls on their spots and the boards.
class SnookerTableGameType : public LiveGameType {
public:
    using Score = SnookerScore;

    const std::array<Score, 2>& GetScores() const { return scores; }
    Score* GetScoreObjectForPlayer(int seat) { return seat == 0 || seat == 1 ? &Of(seat) : nullptr; }
    void SetUpGame(int startingPlayer) override;
    int GetScore() const override { return GetScoreForPlayer(0); }
    std::span<const PlayerBreak> GetVisits(int seat) const override {
        return scores[static_cast<size_t>(seat)].playerBreaks;
    }
    void OnGameWon(bool isPlayerWinner) override;
    int BallInGameCount() const; // without the cue ball
    bool IsAnyBallInGame() const { return BallInGameCount() > 0; }
    bool IsBlackDeciding() const { // whoever pots it has won
        return BallInGameCount() == 1 && GetScoreForPlayer(0) == GetScoreForPlayer(1);
    }

protected:
    virtual bool IsBlackFouled() const = 0; // by the last shot, when it was the last ball
    Vector3 CueBallPlace() const;           // in the D, beside the brown
    void LayBalls() override;
    void SetUpDisplay() override;
    void ShowActivePlayer() const override;
    MatchDisplay::ScoreBoard& Board() const override;
    std::string WorthOf(const PoolBall& ball) const override;
    void ShowScores();
    void ShowBreak(const PlayerBreak* visit); // of the active player

    Score& Of(int seat) { return scores[static_cast<size_t>(seat)]; }
    std::array<Score, 2> scores; // by seat
};

#pragma once

#include "rules/states/PoolGameState.h"

struct PlayerBreak;

// The same for snooker: with the points, the ball on, and the turn that may be played again after a miss.
class SnookerGameState : public PoolGameState {
public:
    std::shared_ptr<SnookerGameState> Clone() const;

    // Whoever cannot be caught any more, though the frame may go on. -1 is nobody.
    int GetPlayerTagThatWonByScore(const PoolGameType& game) const;
    void SetPlayerTagThatWonByScore(int seat, const PoolGameType& game);

    // The turn.
    PoolBallType ballOnType() const;
    void AddTouchingBall(const PoolBall& ball, const PoolMatch& match);
    StartTurnParams GetMatchStartTurnParams(PoolGameType& game) const;

    // The points and the visits.
    int GetPlayerScore(int seat, const PoolGameType& game) const;
    void AddPoints(int seat, int points, const PoolGameType& game);
    void AddShotFromPutBallsBack(const PoolGameType& game, int seat);
    PlayerBreak GetPlayerBreak(int seat, const PoolGameType& game) const; // the last one

    // After a miss the other player may have the balls put back: the turn of `missed` begins anew.
    void DefineFrom(const SnookerGameState& missed);
    bool CanPutBallsBack() const;
    void PutBallsBack(const SnookerGameState& offer); // all but whose turn it is

protected:
    bool IsSound(const Record& record) const override;
};

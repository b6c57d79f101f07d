#pragma once

#include "frames/Referee.h"

// Of eight-ball and nine-ball: both are decided by one ball.
class PoolReferee : public Referee {
public:
    explicit PoolReferee(bool isNineBall) : isNineBall(isNineBall) {}
    Ruling Judge(const SeenShot& shot) override;
    bool MayWin(int seat) const override { return winner == seat; }
    bool MustBeOver() const override { return winner.has_value(); }

private:
    using Ball = PoolBallType;
    bool IsOn(Ball ball, const SeenShot& shot) const; // to be hit first
    bool IsOwn(Ball ball, const SeenShot& shot) const;
    bool IsGroupDown(const SeenShot& shot) const;
    void GiveGroups(const SeenShot& shot);

    const bool isNineBall;
    std::optional<Ball> groupOfSeat0; // once somebody has one
    std::optional<int> winner;
};

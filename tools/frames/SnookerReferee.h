#pragma once

#include "frames/Referee.h"

class SnookerReferee : public Referee {
public:
    Ruling Judge(const SeenShot& shot) override;
    void TimeIsUp(int seat) override;
    void BallsArePutBack() override { isColorOn = wasColorOn; }
    bool MayWin(int seat) const override;

private:
    using Ball = PoolBallType;
    bool IsOn(Ball ball, const SeenShot& shot) const;
    int LeftToScore() const;

    int striker = -1;
    bool isColorOn = false;  // the last shot of this visit potted a red
    bool wasColorOn = false; // at the last shot
    std::vector<Ball> left;
};

#pragma once

#include "frames/Referee.h"

class SnookerReferee : public Referee {
public:
    // By the official rules a foul on "any colour" costs what was hit, else the dearest one.
    explicit SnookerReferee(bool isOfficial) : isOfficial(isOfficial) {}

    Ruling Judge(const SeenShot& shot) override;
    void TimeIsUp(int seat) override;
    void BallsArePutBack() override { isColorOn = wasColorOn; }
    bool MayWin(int seat) const override;

private:
    using Ball = PoolBallType;
    bool IsOn(Ball ball, const SeenShot& shot) const;
    int LeftToScore() const;

    const bool isOfficial;
    int striker = -1;
    bool isColorOn = false;  // the last shot of this visit potted a red
    bool wasColorOn = false; // at the last shot
    std::vector<Ball> left;
};

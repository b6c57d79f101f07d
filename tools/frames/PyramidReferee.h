#pragma once

#include "frames/Referee.h"

// Free pyramid: every ball that falls is a point, whichever was struck; after a foul it is the other
// player's. Who has eight first has won.
class PyramidReferee : public Referee {
public:
    Ruling Judge(const SeenShot& shot) override;
    bool MayWin(int seat) const override { return points[static_cast<size_t>(seat)] >= enough; }
    bool MustBeOver() const override { return MayWin(0) || MayWin(1); }

private:
    static constexpr int enough = 8;
};

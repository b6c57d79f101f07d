#pragma once

#include "cameras/shots/CameraPlan.h"

// For a shot that is seen with the player's own eyes: what happened in it tells whether a camera takes over
// for a while, behind the pocket or above the table. Most shots need none.
class EightBallCameraPlan : public CameraPlan {
public:
    void CreatePlan2(HitInfo& hit, PoolMatch& match);

private:
    void WatchFirstBall(HitInfo& hit, bool isEightBallPotted, PoolMatch& match);
};

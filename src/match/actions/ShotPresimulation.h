#pragma once

#include "play/shots/HitBallParams.h"
#include "play/shots/SimResult.h"
#include "play/turns/BoardState.h"

class PoolMatch;
class PoolPlayerBase;

namespace KoruPhysics {
struct Collision;
}

// Plays a strike through before it is shown, on the match's own table, which then lies as it did. So cameras
// know where to stand, and listeners what will come of it.
class ShotPresimulation {
public:
    SimResult Run(PoolPlayerBase& player, const HitInfo& currentHit, const HitBallParams& hitParams);
    int subSteps = 0; // that the last one took

    // What the rules of the match say to a simulated shot. The match does not change.
    static SimResult Judge(PoolPlayerBase& player, std::shared_ptr<HitInfo> hit);

private:
    void RollOut(const HitBallParams& hitParams);
    void OnCollision(KoruPhysics::Collision& collision);

    PoolMatch* match = nullptr;
    std::shared_ptr<HitInfo> hit;
    BoardState boardState;
};

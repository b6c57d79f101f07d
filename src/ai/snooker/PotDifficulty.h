#pragma once

#include "play/BallPocketState.h"

class PoolCueDefinition;
class PoolPlayerBase;

// How hard an opponent at snooker finds a pot: 0.4 is an easy one, above 2 hardly anything goes in. It draws
// the weights anew for every turn.
struct PotDifficulty {
    const PoolPlayerBase* player = nullptr;
    const PoolCueDefinition* cue = nullptr;
    float baseDiff = 0.37f, angleDiff = 1.87f, distDiff = 0.4f;

    float Of(const BallPocketState& state) const;
    // Dear balls are worth some trouble: 0 for a red, -6/7 for the black.
    static float ColorTerm(const PoolBall* ball);
};

#pragma once

#include "modes/ChallengeGameType.h"

// At pool every ball counts one.
class PoolChallengeGameType : public ChallengeGameType {
public:
    FIELDS(PoolChallengeGameType, ChallengeGameType)

protected:
    int PointsFor(const PoolBall&) const override { return 1; }
};

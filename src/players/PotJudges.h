#pragma once

#include "play/PoolPlayerBase.h"

#include <functional>

struct AimingPressureParams;

// How hard pots are. The computer opponents live by knowing it, so their room fills this in before the game
// starts; people's first aim asks it.
struct PotJudges {
    // 0 is easy, 1 is hard. Good for as long as the player sits there: make one and ask it often.
    using Difficulty = std::function<float(const BallPocketState&)>;
    std::function<Difficulty(const PoolPlayerBase&, PoolPlayerBase::DifficultyType)> difficulty;

    // How far beside its pocket the ball may pass, in metres.
    std::function<float(const BallPocketState&, const AimingPressureParams&)> expectedMiss;

    static PotJudges& Provided();
};

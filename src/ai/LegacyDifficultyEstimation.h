#pragma once

#include "ai/DifficultyEstimation.h"

struct AimingPressureParams;

// By measure alone: how far the aim may go astray against how wide the pocket opens. From -1, a pocket four
// times as wide as needed, to 1, a closed one.
class LegacyDifficultyEstimation : public DifficultyEstimationBase {
public:
    // How far beside the pocket a person's ball may pass, in metres.
    static float ExpectedMiss(const BallPocketState& state, const AimingPressureParams& pressure);

    float GetDifficulty(DifficultyEstimationParameters& parms) override;
};

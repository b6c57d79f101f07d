#pragma once

#include "ai/DifficultyEstimation.h"

// By measure alone: how far the aim may go astray against how wide the pocket opens. From -1, a pocket four
// times as wide as needed, to 1, a closed one.
class LegacyDifficultyEstimation : public DifficultyEstimationBase {
public:
    float GetDifficulty(DifficultyEstimationParameters& parms) override;
};

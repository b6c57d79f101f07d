#pragma once

#include "ai/pool/PotOrMissThinking.h"

// Pots what lies within its range, up to so many in a visit, and otherwise plays a miss of its choice.
class DifficultyBasedThinking : public PotOrMissThinking {
public:
    DifficultyBasedThinking(const DifficultyBasedThinkingParameters& parameters,
                            const SearchPlayerParameters& player)
        : PotOrMissThinking(player), parameters(parameters) {}

    DifficultyBasedThinkingParameters parameters;

    Plan MakePlan(const PoolAIPlayer& player) override;

protected:
    void CreatePotRequests(PoolAIPlayer& player) override;
};

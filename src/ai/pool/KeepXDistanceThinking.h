#pragma once

#include "ai/pool/PotOrMissThinking.h"

// Stays so many pots ahead of the other player, or behind.
class KeepXDistanceThinking : public PotOrMissThinking {
public:
    KeepXDistanceThinking(const KeepXDistanceThinkingParameters& parameters,
                          const SearchPlayerParameters& player)
        : PotOrMissThinking(player), parameters(parameters) {}

    KeepXDistanceThinkingParameters parameters;

    Plan MakePlan(const PoolAIPlayer& player) override;

    // With so many pots it stops potting.
    int PotsCutOff(int ownPots, int otherPots) const;

protected:
    void CreatePotRequests(PoolAIPlayer& player) override;
};

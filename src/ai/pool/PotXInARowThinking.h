#pragma once

#include "ai/pool/PotOrMissThinking.h"

// Pots so many in each visit, and leaves itself a harder shot each time. What it owes from short visits, it
// adds to the next one.
class PotXInARowThinking : public PotOrMissThinking {
public:
    PotXInARowThinking(const PotXInARowThinkingParameters& parameters, const SearchPlayerParameters& player)
        : PotOrMissThinking(player), parameters(parameters) {}

    PotXInARowThinkingParameters parameters;
    int extraPots = 0; // that it owes

    void Init() override;
    Plan MakePlan(const PoolAIPlayer& player) override;

protected:
    void CreatePotRequests(PoolAIPlayer& player) override;
    void OnVisitEnds(const PoolAIPlayer& player) override;

private:
    int totalPlayerTurns = 0, totalPlayerPots = 0;
};

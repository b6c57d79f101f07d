#pragma once

#include "ai/pool/PotOrMissThinking.h"

// Spreads the pots that win a frame over so many visits.
class PlayXTurnsThinking : public PotOrMissThinking {
public:
    PlayXTurnsThinking(const PlayXTurnsThinkingParameters& parameters, const SearchPlayerParameters& player)
        : PotOrMissThinking(player), parameters(parameters) {}

    PlayXTurnsThinkingParameters parameters;
    int potsCutOff = 0; // with so many pots it stops potting

    void Init() override;
    Plan MakePlan(const PoolAIPlayer& player) override;

    // Either several pots in each visit, or one in every few visits.
    int potsPerTurn() const;
    int turnsPerPot() const;

protected:
    void CreatePotRequests(PoolAIPlayer& player) override;
    void OnVisitEnds(const PoolAIPlayer& player) override;

private:
    int totalPlayerTurns = 0;
};

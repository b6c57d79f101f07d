#pragma once

#include "ai/pool/AIPlayerThinking.h"

// Shows off: where it can, it drives one ball against another and that one into a pocket, and says so.
class DoTrickshotsThinking : public AIPlayerThinkingBase {
public:
    explicit DoTrickshotsThinking(const SearchPlayerParameters& player) : playerParameters(player) {}

    const SearchPlayerParameters playerParameters;

    const SearchPlayerParameters* playerParams() const override { return &playerParameters; }
    Routine FindBestResult(PoolAIPlayer& player, Vector3 cuePosition, std::optional<BallPocketState> state,
                           Action onFoundABetterResult, Action onEnd) override;

private:
    std::optional<size_t> Choose(const PoolAIPlayer& player);
};

#pragma once

#include "ai/pool/SimRequest.h"
#include "engine/core/Routine.h"
#include "physics/WorldCopy.h"
#include "play/HitInfo.h"
#include "play/SimResult.h"
#include "rules/framework/TableStateCheck.h"

#include <functional>

class PoolAIPlayer;

// A table of its own, on which an opponent at pool tries strikes. The rules of the match judge each one, and
// what it leaves is looked at with the opponent's eyes.
class SearchExploration {
public:
    SearchExploration();
    SearchExploration(const SearchExploration&) = delete;
    SearchExploration& operator=(const SearchExploration&) = delete;

    void InitFromPlayer(PoolAIPlayer& player);

    // Tries every strike of the request from the given place of the cue ball, on the table as it is now.
    // Fills player.simResults, one entry a strike, and calls onBatchComplete after each. Hands the frame back
    // whenever its time is up; results do not depend on when.
    Routine DoExploreSymMultiple2(const SimRequest& symRequest, Vector3 cuePosition,
                                  std::function<void()> onBatchComplete);

    // So long may one frame of the game wait for the search, in seconds.
    static constexpr double frameBudget = 0.006;
};

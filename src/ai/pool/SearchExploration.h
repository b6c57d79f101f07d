#pragma once

#include "ai/PracticeTable.h"
#include "ai/pool/SimRequest.h"
#include "engine/core/Routine.h"
#include "play/shots/HitInfo.h"
#include "play/shots/SimResult.h"
#include "rules/framework/TableStateCheck.h"

#include <functional>

class PoolAIPlayer;

// Tries strikes for an opponent at pool. The rules of the match judge each one, and what it leaves is looked
// at with the opponent's eyes.
class SearchExploration {
public:
    SearchExploration();
    void InitFromPlayer(PoolAIPlayer& opponent);

    // Tries every strike of the request from the given place of the cue ball, on the table as it is now.
    // Fills player.simResults, one entry a strike, and calls onBatchComplete after each. Hands the frame back
    // whenever its time is up; results do not depend on when. The request must stay until the end.
    Routine DoExploreSymMultiple2(const SimRequest& symRequest, Vector3 cuePosition,
                                  std::function<void()> onBatchComplete);

    // So long may one frame of the game wait for the search, in seconds.
    static constexpr double frameBudget = 0.006;

private:
    SimResult Judge(const SimRequest::SymParams& strike, Vector3 cuePosition, std::shared_ptr<HitInfo> hit);
    void RecordTableAtRest(HitInfo& hit) const;
    void FollowTarget(SimResult& result) const;
    void FindNextShot(SimResult& result);

    Ref<PoolAIPlayer> player;
    PracticeTable table;
    TableStateCheck tableStateCheck2;
    PoolBalls availableBalls2;                      // to whoever plays next
    TableStateCheck::Bodies availableBallsInternal; // theirs on the practice table
};

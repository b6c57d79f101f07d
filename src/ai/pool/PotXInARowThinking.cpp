#include "ai/pool/PotXInARowThinking.h"

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"

#include <algorithm>

void PotXInARowThinking::Init() {
    PotOrMissThinking::Init();
    extraPots = totalPlayerTurns = totalPlayerPots = 0;
}

PotOrMissThinking::Plan PotXInARowThinking::MakePlan(const PoolAIPlayer& player) {
    const int shots = ShotsInVisit(player), limit = parameters.breakLimit + extraPots;
    if (shots >= limit) return {false, parameters.desiredDifficulty};
    return {true, std::min(static_cast<float>(shots + 1) / static_cast<float>(limit), 1.0f)};
}

void PotXInARowThinking::CreatePotRequests(PoolAIPlayer& player) {
    SearchUtilities::CreateRequestsBelievableAngle(thinking.simRequest, thinking.selectedState, player);
}

void PotXInARowThinking::OnVisitEnds(const PoolAIPlayer& player) {
    totalPlayerTurns++;
    totalPlayerPots += ShotsInVisit(player);
    extraPots = totalPlayerTurns * parameters.breakLimit - totalPlayerPots;
}

/*
 * Sets a target for the player's pots from the other player's count, and plans pots or misses by
 * whether it has been reached.
 */
#include "ai/pool/KeepXDistanceThinking.h"

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"

#include <algorithm>

int KeepXDistanceThinking::PotsCutOff(int ownPots, int otherPots) const {
    // Equals the larger of ownPots and the wanted lead. With a distance of 2 and 3 pots for the
    // other, 4 own pots give 5, but 6 give 6, which counts as enough.
    return ownPots + std::max(0, parameters.distanceInPots + otherPots - ownPots);
}

PotOrMissThinking::Plan KeepXDistanceThinking::MakePlan(const PoolAIPlayer& player) {
    const int pots = SearchUtilities::GetNumOfPlayerBalls(player);
    const int cutOff = PotsCutOff(pots, SearchUtilities::GetNumOfOtherPlayerBalls(player));
    const bool hasEnough = pots >= cutOff || ShotsInVisit(player) >= parameters.maxPotsPerTurn;
    if (WantsToPot(player, parameters.difficulty, hasEnough))
        return PotAndLeave(cutOff >= 1 && pots + 1 >= cutOff);
    return {false, DifficultyToLeave(player, parameters.desiredDifficulty, parameters.eightballDifficulties)};
}

void KeepXDistanceThinking::CreatePotRequests(PoolAIPlayer& player) {
    RequestMisses(player);
    RequestPots(player);
}

/*
 * Chooses between pot and miss from the felt difficulty of the selected pot and the number of
 * shots in this visit. MakePlan settles what to leave for the next shot, and CreatePotRequests
 * fills in the strikes to try. Both give up potting at the same limit of shots.
 */
#include "ai/pool/DifficultyBasedThinking.h"

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"

PotOrMissThinking::Plan DifficultyBasedThinking::MakePlan(const PoolAIPlayer& player) {
    using enum PoolAIPlayer::SnookerPlan;
    const int shots = ShotsInVisit(player);
    if (thinking.selectedStateDifficulty > parameters.difficulty.max || shots >= parameters.maxPotsPerTurn) {
        // A range with equal ends leaves no choice but the snooker.
        const FloatRange desired = player.snookerOpponent == AlwaysSnooker ? FloatRange{snooker, snooker}
                                                                           : parameters.desiredDifficulty;
        return {false, DifficultyToLeave(player, desired, parameters.eightballDifficulties)};
    }
    // With a limit of 3, the shot after 2 others is the last pot, and after 3 the branch above
    // plays a miss.
    const bool isLastPot = shots + 1 >= parameters.maxPotsPerTurn;
    Plan plan = PotAndLeave(isLastPot);
    if (player.snookerSelf == AlwaysSnooker || (player.snookerSelf == SnookerLastPotOfBreak && isLastPot))
        plan.difficulty = snooker;
    if (player.snookerOpponent == SnookerWhenPotFails || player.snookerOpponent == AlwaysSnooker)
        plan.otherDifficulty = snooker;
    return plan;
}

void DifficultyBasedThinking::CreatePotRequests(PoolAIPlayer& player) {
    if (ShotsInVisit(player) >= parameters.maxPotsPerTurn) return RequestMisses(player);

    using enum OverridePlan;
    const OverridePlan inHand = player.canMoveCueBall ? playerParameters.ballInHandOverridePlan : NoOverride;
    const OverridePlan lastBall =
        SearchUtilities::IsWinningShot(player) ? playerParameters.eightBallOverridePlan : NoOverride;
    // A plan for ball in hand goes before one for the winning shot, which counts only when the
    // first is absent.
    switch (inHand != NoOverride ? inHand : lastBall) {
    case PotOverride:
        return RequestPots(player);
    case MissOverride:
        return RequestMisses(player, inHand == NoOverride);
    case NoOverride:
        break;
    }
    const float difficulty = thinking.selectedStateDifficulty;
    // Both ends are inclusive, so the ranges overlap. With 0.3 to 0.6, a difficulty of 0.2 asks
    // for pots only, 0.45 for both and 0.8 for misses only.
    if (difficulty <= parameters.difficulty.max) RequestPots(player);
    if (difficulty >= parameters.difficulty.min) RequestMisses(player);
}

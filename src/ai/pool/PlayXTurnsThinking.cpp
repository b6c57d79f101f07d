/*
 * Keeps a running target of pots that rises as visits end, so pots missed in one visit may be made
 * up in a later one.
 */
#include "ai/pool/PlayXTurnsThinking.h"

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"

namespace {
constexpr int potsToWin = 8;
// Rounds up, for positive numbers. Zero turns would divide by zero, so both callers test for that
// first.
constexpr int DivideUp(int a, int b) { return (a + b - 1) / b; }
} // namespace

int PlayXTurnsThinking::potsPerTurn() const {
    return parameters.numOfTurns > 0 ? DivideUp(potsToWin, parameters.numOfTurns) : 0;
}

int PlayXTurnsThinking::turnsPerPot() const {
    return parameters.numOfTurns > 0 ? DivideUp(parameters.numOfTurns, potsToWin) : 0;
}

void PlayXTurnsThinking::Init() {
    PotOrMissThinking::Init();
    totalPlayerTurns = 0;
    // For 3 turns it starts at 3 pots, for 8 at 1, and for 20 at 0, since one pot then has to last
    // for 3 visits.
    potsCutOff = potsPerTurn() >= turnsPerPot() ? potsPerTurn() : 0;
}

PotOrMissThinking::Plan PlayXTurnsThinking::MakePlan(const PoolAIPlayer& player) {
    const int pots = SearchUtilities::GetNumOfPlayerBalls(player);
    if (WantsToPot(player, parameters.difficulty, pots >= potsCutOff))
        return PotAndLeave(potsCutOff >= 1 && pots + 1 >= potsCutOff);
    return {false, DifficultyToLeave(player, parameters.desiredDifficulty, {})};
}

void PlayXTurnsThinking::CreatePotRequests(PoolAIPlayer& player) {
    RequestPots(player);
    RequestMisses(player);
}

void PlayXTurnsThinking::OnVisitEnds(const PoolAIPlayer&) {
    totalPlayerTurns++;
    // For 3 turns the target runs 3, 6, 9. For 20 turns it rises to 1 ahead of the third visit and
    // to 2 ahead of the sixth.
    if (turnsPerPot() < potsPerTurn())
        potsCutOff += potsPerTurn();
    else if (turnsPerPot() > 0 && (totalPlayerTurns + 1) % turnsPerPot() == 0)
        potsCutOff++;
}

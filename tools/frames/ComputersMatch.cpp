#include "frames/ComputersMatch.h"

#include "play/PoolStarter.h"

DESCRIBED(ComputersMatch)

// Computers only know the way to the second seat; it leads to the next free one.
void ComputersMatch::Seat(size_t seat) {
    PoolGameParams& params = *starter->gameParams;
    params.aiPlayerDefinitionName = params.careerPoolPlayerAINameId = (*names)[seat];
    MatchController::CreatePlayer2();
}

void ComputersMatch::OnGameFinished(bool isPlayerWinner) {
    winner = isPlayerWinner ? 0 : 1;
    MatchController::OnGameFinished(isPlayerWinner);
}

/*
 * Describes the three computer matches, and lets the told one hand on its state only when the
 * hit's last command is HitBall.
 */
#include "frames/ComputersMatch.h"

#include "play/PoolGameType.h"
#include "play/shots/HitInfo.h"

DESCRIBED(ComputersMatch)
DESCRIBED(WrittenComputersMatch)
DESCRIBED(ToldComputersMatch)

void ToldComputersMatch::HandOn(SnookerState& state) {
    using Command = GameStateCommand::CommandType;
    if (gameType->currentHit->commands.commands.back().commandType == Command::HitBall)
        PoolMatchState::HandOn(state);
}

#pragma once

#include "play/BoardState.h"
#include "play/HitBallParams.h"

// All that it takes to play a finished shot again.
struct EndOfTurnResult {
    int playerIndexThatHit = 0;
    HitBallParams hitParams;
    BoardState stateAtStart;
};

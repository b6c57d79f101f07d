#pragma once

#include "play/shots/HitBallParams.h"
#include "play/turns/BoardState.h"

// All that it takes to play a finished shot again.
struct EndOfTurnResult {
    int playerIndexThatHit = 0;
    HitBallParams hitParams;
    BoardState stateAtStart;
};

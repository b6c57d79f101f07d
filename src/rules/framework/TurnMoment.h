#pragma once

#include "play/display/Moments.h"

class PoolGameType;
struct NextTurn;

// What players are told when a turn begins, in all games alike.
struct TurnMoment {
    static MatchDisplay::Moment Of(const PoolGameType& game, const NextTurn& next);
    // What its player has to pot, once there are groups.
    static void NameGroup(MatchDisplay::Moment& moment, const PoolGameType& game);
};

#pragma once

#include "match/OfferedGames.h"

#include <cstdint>
#include <string>

struct DuelOrder {
    OfferedGame game = OfferedGame::EightBall;
    uint64_t seed = 0;
    int seat = 0;
    std::string url, folder; // of the service, and of the clock and the players' files
    std::string peer;        // the program that plays for the second player, unless it is this one
    double delay = 0, speed = 20;
    int cuts = 0;
    int matches = 1;  // all but the first are rematches
    std::string fate; // of the second player, half a minute after the break: kill, cut or pause; or restart,
                      // of the service
    std::string hostile; // what the second player sends
    double awayFor = 20; // seconds
    int version = 0;     // of the second player's introduction, when his game is older
};

// One player of a duel, in a process of his own: from the lobby through the match to the result. Says on the
// way how the table lay after every turn.
int PlayDuelSeat(const DuelOrder& order);

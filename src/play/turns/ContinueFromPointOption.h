#pragma once

#include <cstdint>

// How play goes on after a shot. Win and Lose are told from seat 0's side, whoever struck.
enum class ContinueFromPointOption : int32_t {
    ReBreak, // the rack is set up and broken again
    ReBreakWithFoul,
    ContinueOnTimeout,
    Win,
    Lose,
    StartTurnWithFoul, // the other player, with ball in hand
    StartTurn,         // the other player
    Break,
    ContinueTurn,     // the same player
    StartTurnClassic, // snooker: the other player
    StartTurnClassicFoul,
    StartTurnClassicFoulMiss, // the balls may be put back
    RepeatShotClassic,        // they were: the offender plays the shot again
};

#pragma once

#include "engine/data/Fields.h"

// Where an opponent likes to put the cue ball, when it has it in hand. Lengths in balls.
struct PlayerPositioningInfo {
    float aimRangeInBalls = 0; // nearer to a cushion, or to a ball, it aims badly
    float aimPenaltyWeight = 0;
    float spinRangeInBalls = 0; // likewise for spin
    float spinPenaltyWeight = 0;
    float angleWeight = 0;
    float preferedPositionInBalls = 0; // from the ball to pot

    FIELDS(PlayerPositioningInfo, NoBase, aimRangeInBalls, aimPenaltyWeight, spinRangeInBalls,
           spinPenaltyWeight, angleWeight, preferedPositionInBalls)
};

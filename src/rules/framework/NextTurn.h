#pragma once

#include "play/turns/ContinueFromPointOption.h"
#include "play/turns/CueBallRepositionBounds.h"

#include <optional>

class PoolGameType;

// How play goes on after a shot, in all games alike.
struct NextTurn {
    ContinueFromPointOption option = ContinueFromPointOption::ContinueTurn;
    PositionBoundsType bounds = PositionBoundsType::KeepInTable;
    float additionalTime = 0; // seconds
    bool canMoveCueBall = false;
    bool canPutBallsBack = false; // after a miss
    bool isRepeat = false;        // they were put back

    // None when no turn follows.
    static std::optional<NextTurn> After(ContinueFromPointOption option, PositionBoundsType bounds,
                                         const PoolGameType& game);

    // Opens the book of the shot to come. When a miss is played again, table and visit are as they were.
    void Open(PoolGameType& game) const;
};

#pragma once

#include "play/PoolGameType.h"
#include "play/turns/CueBallRepositionBounds.h"

// What straight pool tells its game after every shot.
struct ReRackParams : ReRackParametersBase {
    bool applyParams = false; // the balls were racked again, and so:
    bool canMoveCueBall = false;
    PositionBoundsType bounds = PositionBoundsType::KeepInTable;
};

#pragma once

#include "play/CueBallRepositionBounds.h"
#include "play/PoolGameType.h"

// What straight pool tells its game after every shot.
struct ReRackParams : ReRackParametersBase {
    bool applyParams = false; // the balls were racked again, and so:
    bool canMoveCueBall = false;
    PositionBoundsType bounds = PositionBoundsType::KeepInTable;
};

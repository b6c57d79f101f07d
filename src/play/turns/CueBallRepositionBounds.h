#pragma once

#include "base/EnumNames.h"
#include "engine/data/Fields.h"
#include <cstdint>

enum class PositionBoundsType : int32_t {
    KeepInTable,    // anywhere on the bed
    RestrictInBulk, // in the D
    CantMove,
    FirstBreak, // behind the head string
};
ENUM_NAMES(PositionBoundsType, KeepInTable, RestrictInBulk, CantMove, FirstBreak)

// Where a player with ball in hand may put the cue ball.
struct CueBallRepositionBounds {
    float tableXMinBound = 0, tableXMaxBound = 0; // of the drag
    float tableZMinBound = 0, tableZMaxBound = 0;
    PositionBoundsType boundsType = PositionBoundsType::KeepInTable;

    FIELDS(CueBallRepositionBounds, NoBase, tableXMinBound, tableXMaxBound, tableZMinBound, tableZMaxBound,
           boundsType)
};

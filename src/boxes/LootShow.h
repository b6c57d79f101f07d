#pragma once

#include "boxes/Loot.h"
#include "foundation/core/ScreenCall.h"

// Opens a box before the player's eyes. What is in it is his already.
struct LootShow {
    static inline const ScreenCall<const Loot&> Show;
};

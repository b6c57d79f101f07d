#pragma once

#include "base/EnumNames.h"

// Kinds of loot box, as records number them, and what is special about one of a kind.
enum class LootBoxType : int32_t { Box1, Box2, Box3, Box4, Box5, Box6, Box7 };
ENUM_NAMES(LootBoxType, Box1, Box2, Box3, Box4, Box5, Box6, Box7)

enum class LootBoxSubtype : int32_t {
    Normal,
    GuaranteeNewCue,
    CantGetNewCue,
    FreeBox,
    StarterCue,
    Loot1,
    Loot2,
    Loot3,
    Loot4,
    Loot5,
    Loot6,
};
ENUM_NAMES(LootBoxSubtype, Normal, GuaranteeNewCue, CantGetNewCue, FreeBox, StarterCue, Loot1, Loot2, Loot3,
           Loot4, Loot5, Loot6)

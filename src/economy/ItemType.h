#pragma once

#include "base/EnumNames.h"

#include <cstdint>

// Kinds of equipment, as the player's record numbers them.
enum class ItemType : int32_t { Cue = 8, CueExtension, CueFerrel, CueTip, CueChalk, CueSpider, CueRest };
ENUM_NAMES(ItemType, Cue, CueExtension, CueFerrel, CueTip, CueChalk, CueSpider, CueRest)

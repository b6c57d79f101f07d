#pragma once

#include "base/EnumNames.h"

// How rare a collected thing is.
enum class CollectableCardType { Normal, Rare, Epic };
ENUM_NAMES(CollectableCardType, Normal, Rare, Epic)

#pragma once

#include "base/EnumNames.h"

// Players call korudollars cash and diamonds tokens.
enum class CurrencyType { coins, korudollars, diamonds };
ENUM_NAMES(CurrencyType, coins, korudollars, diamonds)

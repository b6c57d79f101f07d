#pragma once

#include "foundation/core/CurrencyType.h"

// What stands beside an amount.
constexpr const char* CurrencySprite(CurrencyType currency) {
    switch (currency) {
    case CurrencyType::coins:
        return "money-coin";
    case CurrencyType::korudollars:
        return "money-cash";
    case CurrencyType::diamonds:
        break;
    }
    return "money-token";
}

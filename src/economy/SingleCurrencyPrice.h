#pragma once

#include "engine/data/Fields.h"
#include "foundation/core/CurrencyType.h"

// A price in one currency.
struct SingleCurrencyPrice {
    int cost = 0;
    CurrencyType currency = CurrencyType::coins;

    FIELDS(SingleCurrencyPrice, NoBase, cost, currency)
};

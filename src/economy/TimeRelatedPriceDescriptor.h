#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/text/Dates.h"

// What it costs not to wait.
struct TimeRelatedPriceDescriptor {
    float timeDivisor = 10; // minutes for each coin
    CurrencyType currencyType = CurrencyType::korudollars;
    float minCost = 0, maxCost = 100000;
    FIELDS(TimeRelatedPriceDescriptor, NoBase, timeDivisor, currencyType, minCost, maxCost)

    SingleCurrencyPrice PriceForDuration(TimeSpan time) const; // nothing below a second
};

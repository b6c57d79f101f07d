#pragma once

#include "engine/data/Fields.h"
#include "foundation/core/CurrencyType.h"

#include <string>

// A price in one currency.
struct SingleCurrencyPrice {
    int cost = 0;
    CurrencyType currency = CurrencyType::coins;

    bool isFree() const { return cost < 1; }
    bool isPlayerAbleToBuy() const;
    // Takes it from the player. False when there is not enough; then nothing is taken. What was bought is
    // given in the same frame: both are saved or neither.
    bool Pay() const;
    std::string ToPriceString() const; // "25 (coins)"

    FIELDS(SingleCurrencyPrice, NoBase, cost, currency)
};

#pragma once

#include "foundation/analytics/Subject.h"
#include "foundation/core/CurrencyType.h"
#include "foundation/localisation/L10NString.h"

#include <functional>

// The frame of the interface and the economy's screens: what the first needs of the second. Their components
// derive from these.

// The screen where players get more of a currency: the first one in the registry that is one.
class CurrencyShop {
public:
    virtual ~CurrencyShop() = default;
    // Over whatever is shown, under its own title or another. `onComplete` comes once, when it has closed.
    virtual void Show(CurrencyType currency, const L10NString& title, std::function<void()> onComplete) = 0;
    bool canShowBox = false; // the next time: the player's boxes, too, which may hold what he lacks
    std::function<L10NString()> headline; // the next time: told in place of its title unless it is empty
    std::function<Subject()> purpose;    // what the money is for, while it is open; for the statistics
};

// Shows how much the player has of one currency.
class CurrencyCounter {
public:
    virtual ~CurrencyCounter() = default;
    virtual CurrencyType currencyType() const = 0;
};

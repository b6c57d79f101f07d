/*
 * Checks and takes a price through the player's wallet manager, writes it as text, and turns a
 * waiting time into a price.
 */
#include "economy/TimeRelatedPriceDescriptor.h"

#include "engine/text/Format.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>
#include <cmath>

bool SingleCurrencyPrice::isPlayerAbleToBuy() const {
    return KoruPlayerSettings::instance()->walletManager->CanBuyItemWithPrice(*this);
}

bool SingleCurrencyPrice::Pay() const {
    if (!isPlayerAbleToBuy()) return false;
    KoruPlayerSettings::instance()->walletManager->BuyItem(*this);
    return true;
}

std::string SingleCurrencyPrice::ToPriceString() const {
    return Text::Format("{0} ({1})", cost, EnumText(currency));
}

SingleCurrencyPrice TimeRelatedPriceDescriptor::PriceForDuration(TimeSpan time) const {
    if (time.TotalSeconds() < 1) return {0, currencyType};
    // 25 minutes with a divisor of 10 make 2.5 steps, which nearbyint rounds to the even 2 in the
    // default rounding mode.
    const double steps = std::nearbyint(time.TotalSeconds() / 60 / timeDivisor);
    return {static_cast<int>(std::clamp<double>(steps, minCost, maxCost)), currencyType};
}

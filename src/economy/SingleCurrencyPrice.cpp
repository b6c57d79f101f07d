#include "economy/SingleCurrencyPrice.h"

#include "engine/text/Format.h"
#include "profile/KoruPlayerSettings.h"

bool SingleCurrencyPrice::isPlayerAbleToBuy() const {
    return KoruPlayerSettings::instance()->walletManager->CanBuyItemWithPrice(*this);
}

std::string SingleCurrencyPrice::ToPriceString() const {
    return Text::Format("{0} ({1})", cost, EnumText(currency));
}

#include "profile/WalletManager.h"

#include "foundation/core/ConfigBase.h"

#include <algorithm>

int32_t& WalletManager::Count(CurrencyType type) const {
    return type == CurrencyType::coins         ? model->coins
           : type == CurrencyType::korudollars ? model->lumoDollars
                                               : model->diamonds;
}

int64_t WalletManager::CurrencyCount(CurrencyType type) const { return Count(type); }

void WalletManager::SetCurrency(CurrencyType type, int64_t amount) {
    Count(type) = static_cast<int32_t>(std::clamp<int64_t>(amount, 0, MaxCurrencyCount(type)));
    onSave();
}

int WalletManager::CoinsForLike() { return ConfigBase::instance()->coinsForLike; }

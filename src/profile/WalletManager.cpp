#include "profile/WalletManager.h"

#include "foundation/core/ConfigBase.h"

#include <algorithm>

namespace {
int32_t ProtoModels::PlayerModel::*Count(CurrencyType type) {
    using Player = ProtoModels::PlayerModel;
    return type == CurrencyType::coins         ? &Player::coins
           : type == CurrencyType::korudollars ? &Player::lumoDollars
                                               : &Player::diamonds;
}
} // namespace

int64_t WalletManager::CurrencyCount(CurrencyType type) const { return (*player).*Count(type); }

void WalletManager::SetCurrency(CurrencyType type, int64_t amount) {
    const auto count = static_cast<int32_t>(std::clamp<int64_t>(amount, 0, MaxCurrencyCount(type)));
    player.Change([&](ProtoModels::PlayerModel& changed) { changed.*Count(type) = count; });
}

int WalletManager::CoinsForLike() { return ConfigBase::instance()->coinsForLike; }

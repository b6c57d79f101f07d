#pragma once

#include "engine/text/Dates.h"
#include "foundation/core/CurrencyType.h"
#include "foundation/records/Kept.h"
#include "records/models/PlayerModel.h"

// The player's currencies. Every change is saved. Who sells something asks whether the player can pay; taking
// more than there is leaves nothing.
class WalletManager {
public:
    static constexpr int coinsOfNewPlayer = 25; // of the rest he has none
    explicit WalletManager(Kept<ProtoModels::PlayerModel>& player) : player(player) {}

    int64_t CurrencyCount(CurrencyType type) const;
    static constexpr int64_t MaxCurrencyCount(CurrencyType) { return 999'999'999; }

    void SetCurrency(CurrencyType type, int64_t amount);
    void AddCurrency(CurrencyType type, int64_t amount) { SetCurrency(type, CurrencyCount(type) + amount); }
    void TakeCurrency(CurrencyType type, int64_t amount) { AddCurrency(type, -amount); }

    // A price has a cost and a currency.
    template<class Price> bool CanBuyItemWithPrice(const Price& price) const {
        return CurrencyCount(price.currency) >= price.cost;
    }
    template<class Price> void BuyItem(const Price& price) {
        if (price.cost > 0) TakeCurrency(price.currency, price.cost);
    }

    static int CoinsForLike();

    // The gift that waits every few hours. A clock that was set back makes nobody wait longer than once more.
    static int FreeCoins();
    bool isNextCoinsActive() const { return TimeTillNextCoinsActive().ticks <= 0; }
    TimeSpan TimeTillNextCoinsActive() const;
    bool CollectFreeCoins(); // false before its time

private:
    Kept<ProtoModels::PlayerModel>& player;
};

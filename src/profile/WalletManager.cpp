/*
 * Reads and changes the player's currencies and runs the timed gift of free coins. Adding and
 * taking end in SetCurrency, which holds every amount within its limits. The gift rests on one
 * stored time, which CollectFreeCoins renews.
 */
#include "profile/WalletManager.h"

#include "engine/core/GameClock.h"
#include "foundation/core/ConfigBase.h"

#include <algorithm>

namespace {
// Returns which field to use, so reading and writing share one choice. Any type but the first two
// means diamonds.
int32_t ProtoModels::PlayerModel::*Count(CurrencyType type) {
    using Player = ProtoModels::PlayerModel;
    return type == CurrencyType::coins         ? &Player::coins
           : type == CurrencyType::korudollars ? &Player::lumoDollars
                                               : &Player::diamonds;
}
} // namespace

int64_t WalletManager::CurrencyCount(CurrencyType type) const { return (*player).*Count(type); }

void WalletManager::SetCurrency(CurrencyType type, int64_t amount) {
    // Clamped in 64 bits before narrowing: 999,999,990 plus 100 stops at 999,999,999, and taking
    // 50 from 30 leaves 0.
    const auto count = static_cast<int32_t>(std::clamp<int64_t>(amount, 0, MaxCurrencyCount(type)));
    player.Change([&](ProtoModels::PlayerModel& changed) { changed.*Count(type) = count; });
}

int WalletManager::CoinsForLike() { return ConfigBase::instance()->coinsForLike; }

int WalletManager::FreeCoins() { return ConfigBase::instance()->freeCoins; }

TimeSpan WalletManager::TimeTillNextCoinsActive() const {
    const ConfigBase& config = *ConfigBase::instance();
    const Ticks now = GameClock::Current().UtcNow();
    // A last collection in the future means the clock went back. Moving it to now limits the wait
    // to one interval, so even this const query may change the record.
    if (player->timeWhenLastCollectedFreeCoins > now)
        player.Change([now](auto& changed) { changed.timeWhenLastCollectedFreeCoins = now; });
    const TimeSpan interval =
        TimeSpan::FromSeconds(3600 * (config.overrideTimeForFreeCoins ? config.freeCoinsTimeHours : 4));
    // Zero or less means ready: three hours after collecting, a four-hour interval leaves one
    // hour.
    return {player->timeWhenLastCollectedFreeCoins + interval.ticks - now};
}

bool WalletManager::CollectFreeCoins() {
    if (!isNextCoinsActive()) return false;
    player.Change([](auto& changed) {
        // The next wait runs from the collecting, not from when the gift fell due, so late gifts
        // don't add up.
        changed.timeWhenLastCollectedFreeCoins = GameClock::Current().UtcNow();
        changed.timesCollectedFreeCoins++;
    });
    AddCurrency(ConfigBase::instance()->freeCoinsCurrencyType, FreeCoins());
    return true;
}

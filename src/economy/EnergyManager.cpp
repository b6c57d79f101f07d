#include "economy/EnergyManager.h"

#include "economy/EnergyControlConfig.h"
#include "economy/PlayerInventory.h"
#include "economy/TimeProvider.h"
#include "engine/core/GameClock.h"
#include "foundation/core/ConfigBase.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>
#include <cstdint>
#include <utility>

namespace {

const EnergyControlConfig& Config() { return *EnergyControlConfig::instance(); }

// Earlier versions counted in local time, which jumps with summer time and on journeys.
void CountInUtc(const OwnedItems::OwnedItemDAO& counted) {
    if (counted.isInUtc) return;
    PlayerInventory::instance()->owned.items.Note(counted, [](auto& item) {
        item.isInUtc = true;
        if (item.totalDuration < 1) return;
        const Ticks zone = GameClock::Current().LocalNow() - GameClock::Current().UtcNow();
        item.purchaseTime -= zone;
        item.lastCheckTime -= zone;
    });
}

const OwnedItems::OwnedItemDAO* LimitedItem() {
    const auto* item = PlayerInventory::instance()->owned.GetItemWithName("FreeEnergyLimited");
    if (item) CountInUtc(*item);
    return item;
}

} // namespace

float EnergyManager::MaxEnergy() const { return Config().maxEnergy; }

float EnergyManager::GetCurrentEnergyValue() const {
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    const float stored = settings.Model().energy;
    constexpr float most = 1'000'000; // a server may have given any number
    if (stored >= MaxEnergy()) return std::min(stored, most);
    const Ticks passed = TimeProvider::Utc().Since(settings.Model().lastTimeTookEnergy, settings.model);
    return std::min(stored + Config().GetEnergyForTimespan({passed}), MaxEnergy());
}

float EnergyManager::GetCurrentEnergyPercent() const { return GetCurrentEnergyValue() / MaxEnergy(); }

void EnergyManager::SetEnergy(float energy) {
    KoruPlayerSettings::instance()->SetEnergy(energy, GameClock::Current().UtcNow());
}

void EnergyManager::FillEnergy() { SetEnergy(MaxEnergy()); }

void EnergyManager::SpendEnergy(float energy) {
    if (!isFreeEnergy()) SetEnergy(std::max(0.0f, GetCurrentEnergyValue() - energy));
}

TimeSpan EnergyManager::TimeSpanTillEnergyFull() const {
    const float missing = std::max(0.0f, MaxEnergy() - GetCurrentEnergyValue());
    return TimeSpan::FromSeconds(missing * static_cast<float>(Config().secondsToRefreshPoint));
}

// -- Drinks

int EnergyManager::Drinks() const {
    return static_cast<int>(KoruPlayerSettings::instance()->Model().energyDrinkCount);
}

void EnergyManager::AddDrinks(int count) {
    KoruPlayerSettings::instance()->model.Change([&](auto& player) {
        player.energyDrinkCount = std::max(0.0f, player.energyDrinkCount + static_cast<float>(count));
    });
}

void EnergyManager::Drink() {
    AddDrinks(-1);
    FillEnergy();
}

// -- Play chips

int EnergyManager::ownedPlayCoins() const {
    return static_cast<int>(GetCurrentEnergyValue()) / Config().energyPointPerCoin();
}

void EnergyManager::SetOwnedPlayCoins(int coins) { SetEnergy(Config().CoinsToEnergy(coins)); }

void EnergyManager::AddCoins(int coins) {
    float energy = std::max(0.0f, GetCurrentEnergyValue() + Config().CoinsToEnergy(coins));
    if (energy > MaxEnergy())
        energy = Config().CoinsToEnergy(static_cast<int>(energy) / Config().energyPointPerCoin());
    SetEnergy(energy);
}

void EnergyManager::ConsumeCoin(int coins) {
    if (isFreeEnergy() || coins <= 0) return;
    KoruPlayerSettings::instance()->IncreaseSessionCoins(coins);
    AddCoins(-coins);
}

float EnergyManager::secPerCoin() const {
    return MaxEnergy() * static_cast<float>(Config().secondsToRefreshPoint) /
           static_cast<float>(Config().totalCoin);
}

float EnergyManager::secToNextCoin() const {
    const int owned = ownedPlayCoins();
    if (owned >= Config().totalCoin) return 0;
    return secPerCoin() * (static_cast<float>(owned + 1) -
                           GetCurrentEnergyPercent() * static_cast<float>(Config().totalCoin));
}

// -- When nothing costs energy

bool EnergyManager::isUnlimitedInfiniteEnergy() const {
    return PlayerInventory::instance()->IsOwned(PlayerInventory::Item::FreeEnergy);
}

TimeSpan EnergyManager::limitedEnergyTimespanLeft() const {
    const OwnedItems::OwnedItemDAO* item = LimitedItem();
    return item ? ActiveTimespanLeft(*item) : TimeSpan::FromSeconds(-1);
}

// By the clock on the wall, and by the time that was played. A clock that was set back makes neither longer.
TimeSpan EnergyManager::ActiveTimespanLeft(const OwnedItems::OwnedItemDAO& item) {
    if (item.totalDuration < 1) return TimeSpan::FromSeconds(365 * 86400.0);
    if (item.timeLeft < 1) return TimeSpan::FromSeconds(-1);
    const Ticks now = std::max({GameClock::Current().UtcNow(), item.lastCheckTime, item.purchaseTime});
    return {std::min(item.timeLeft, item.totalDuration - (now - item.purchaseTime))};
}

void EnergyManager::AddTimespan(OwnedItems::OwnedItemDAO& item, TimeSpan bought) {
    CountInUtc(item);
    const Ticks left = item.totalDuration < 1 ? 0 : std::max<Ticks>(0, ActiveTimespanLeft(item).ticks);
    const bool onlyLonger = ConfigBase::instance()->overrideEnergyDurationOnlyIfBigger;
    item.totalDuration = item.timeLeft =
        onlyLonger ? std::max(left, bought.ticks) : bought.ticks + std::min(left, INT64_MAX - bought.ticks);
    item.purchaseTime = item.lastCheckTime = GameClock::Current().UtcNow();
}

bool EnergyManager::BuyFreePlay() {
    if (isFreeEnergy() || !Config().freePlay24hPrice.Pay()) return false;
    OwnedItems& owned = PlayerInventory::instance()->owned;
    owned.items.Change(owned.AddToOwned("FreeEnergyLimited", false),
                       [](auto& item) { AddTimespan(item, TimeSpan::FromSeconds(86400)); });
    return true;
}

void EnergyManager::OnFrame(float) {
    secondsNotCounted += GameClock::Current().RealDelta();
    if (secondsNotCounted <= 0.5f) return;
    const double passed = std::exchange(secondsNotCounted, 0.0f);
    const OwnedItems::OwnedItemDAO* limited = LimitedItem();
    if (!limited || limited->totalDuration < 1 || limited->timeLeft < 1) return;
    PlayerInventory::instance()->owned.items.Note(*limited, [&](auto& item) {
        item.lastCheckTime = std::max({item.purchaseTime, item.lastCheckTime, GameClock::Current().UtcNow()});
        // What is over stays over, whatever the clock says later.
        item.timeLeft =
            ActiveTimespanLeft(item).ticks < 0 ? 0 : item.timeLeft - TimeSpan::FromSeconds(passed).ticks;
    });
}

#include "economy/EnergyManager.h"

#include "economy/EnergyControlConfig.h"
#include "economy/PlayerInventory.h"
#include "engine/core/GameClock.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

DESCRIBED(EnergyControlConfig)

namespace {

// A clock that was set back makes no time longer.
bool StillRuns(const OwnedItems::OwnedItemDAO& item) {
    if (item.totalDuration == 0) return true;
    const Ticks now = std::max({GameClock::Current().LocalNow(), item.lastCheckTime, item.purchaseTime});
    return item.timeLeft > 0 && now - item.purchaseTime <= item.totalDuration;
}

} // namespace

float EnergyManager::GetCurrentEnergyValue() const {
    const EnergyControlConfig& config = *EnergyControlConfig::instance();
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    const KoruPlayerSettings::PlayerModel& player = settings.Model();
    if (player.energy >= config.maxEnergy) return player.energy;
    const Ticks now = GameClock::Current().LocalNow();
    if (now < player.lastTimeTookEnergy) // the clock was set back: count from here, not from years ahead
        settings.SetEnergy(player.energy, now);
    const auto passed = static_cast<double>(now - player.lastTimeTookEnergy) / ticksPerSecond;
    const auto gain = static_cast<float>(passed / config.secondsToRefreshPoint);
    return std::min(player.energy + gain, config.maxEnergy);
}

void EnergyManager::SetEnergy(float energy) {
    KoruPlayerSettings::instance()->SetEnergy(energy, GameClock::Current().LocalNow());
}

void EnergyManager::FillEnergy() { SetEnergy(EnergyControlConfig::instance()->maxEnergy); }

void EnergyManager::SpendEnergy(float energy) {
    if (!isFreeEnergy()) SetEnergy(std::max(0.0f, GetCurrentEnergyValue() - energy));
}

TimeSpan EnergyManager::TimeSpanTillEnergyFull() const {
    const EnergyControlConfig& config = *EnergyControlConfig::instance();
    const float missing = std::max(0.0f, config.maxEnergy - GetCurrentEnergyValue());
    return TimeSpan::FromSeconds(missing * static_cast<float>(config.secondsToRefreshPoint));
}

bool EnergyManager::isFreeEnergy() const {
    const OwnedItems& owned = PlayerInventory::instance()->owned;
    const auto* limited = owned.GetItemWithName("FreeEnergyLimited");
    return owned.isOwned("FreeEnergy") || (limited && StillRuns(*limited));
}

int EnergyManager::ownedPlayCoins() const {
    return static_cast<int>(GetCurrentEnergyValue()) / EnergyControlConfig::instance()->energyPointPerCoin();
}

void EnergyManager::SetOwnedPlayCoins(int coins) {
    SetEnergy(EnergyControlConfig::instance()->CoinsToEnergy(coins));
}

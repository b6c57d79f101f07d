#include "economy/EnergyManager.h"

#include "economy/EnergyControlConfig.h"
#include "engine/core/GameClock.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

DESCRIBED(EnergyControlConfig)

// A clock that was set back gives nothing and takes nothing.
float EnergyManager::GetCurrentEnergyValue() const {
    const EnergyControlConfig& config = *EnergyControlConfig::instance();
    const KoruPlayerSettings::PlayerModel& player = KoruPlayerSettings::instance()->Model();
    if (player.energy >= config.maxEnergy) return player.energy;
    const Ticks passed = GameClock::Current().LocalNow() - player.lastTimeTookEnergy;
    const double gain = static_cast<double>(passed) / ticksPerSecond / config.secondsToRefreshPoint;
    return player.energy + std::clamp(static_cast<float>(gain), 0.0f, config.maxEnergy - player.energy);
}

void EnergyManager::SetEnergy(float energy) {
    KoruPlayerSettings::instance()->SetEnergy(energy, GameClock::Current().LocalNow());
}

void EnergyManager::FillEnergy() { SetEnergy(EnergyControlConfig::instance()->maxEnergy); }

void EnergyManager::SpendEnergy(float energy) { SetEnergy(std::max(0.0f, GetCurrentEnergyValue() - energy)); }

int EnergyManager::ownedPlayCoins() const {
    return static_cast<int>(GetCurrentEnergyValue()) / EnergyControlConfig::instance()->energyPointPerCoin();
}

void EnergyManager::SetOwnedPlayCoins(int coins) {
    SetEnergy(EnergyControlConfig::instance()->CoinsToEnergy(coins));
}

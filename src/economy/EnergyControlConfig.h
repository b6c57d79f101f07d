#pragma once

#include "foundation/core/AssetSingleton.h"

// How much energy a player holds, and how fast it comes back.
class EnergyControlConfig : public AssetSingleton<EnergyControlConfig> {
public:
    float maxEnergy = 50;
    int secondsToRefreshPoint = 30;
    int totalCoin = 5; // play chips in a full bar
    FIELDS(EnergyControlConfig, DataAsset, maxEnergy, secondsToRefreshPoint, totalCoin)

    int energyPointPerCoin() const { return static_cast<int>(maxEnergy / static_cast<float>(totalCoin)); }
    float CoinsToEnergy(int coins) const { return static_cast<float>(coins * energyPointPerCoin()); }
};

#pragma once

#include "engine/text/Dates.h"
#include "foundation/core/BehaviourSingleton.h"

// What a player pays to enter stages. It comes back by the clock on the wall, up to a full bar; screens show
// it as whole play chips.
class EnergyManager : public BehaviourSingleton<EnergyManager> {
public:
    float GetCurrentEnergyValue() const;
    void SetEnergy(float energy);
    void FillEnergy();
    void GainEnergy(float energy) { SetEnergy(GetCurrentEnergyValue() + energy); }
    void SpendEnergy(float energy);
    bool HasEnoughEnergy(float needed) const { return isFreeEnergy() || needed <= GetCurrentEnergyValue(); }
    TimeSpan TimeSpanTillEnergyFull() const;

    // The player has bought that nothing costs energy: for good, or for a time that still runs.
    bool isFreeEnergy() const;

    int ownedPlayCoins() const;
    void SetOwnedPlayCoins(int coins);
};

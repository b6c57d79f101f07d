#pragma once

#include "economy/OwnedItems.h"
#include "engine/text/Dates.h"
#include "foundation/core/BehaviourSingleton.h"

// What a player pays to enter stages. It comes back by the clock on the wall, up to a full bar; screens show
// it as whole play chips. Energy above a full bar, from gifts and purchases, stays.
class EnergyManager : public BehaviourSingleton<EnergyManager> {
public:
    float GetCurrentEnergyValue() const;
    float GetCurrentEnergyPercent() const; // 1 is a full bar
    float MaxEnergy() const;
    void SetEnergy(float energy);
    void FillEnergy();
    void GainEnergy(float energy) { SetEnergy(GetCurrentEnergyValue() + energy); }
    void SpendEnergy(float energy);
    bool HasEnoughEnergy(float needed) const { return isFreeEnergy() || needed <= GetCurrentEnergyValue(); }
    TimeSpan TimeSpanTillEnergyFull() const;

    // ---- Drinks, each of which fills the bar ----
    int Drinks() const;
    void AddDrinks(int count); // never below none
    void Drink();

    // ---- Play chips ----
    int ownedPlayCoins() const;
    void SetOwnedPlayCoins(int coins);
    void AddCoins(int coins); // above a full bar in whole chips only
    void ConsumeCoin(int coins);
    float secPerCoin() const;
    float secToNextCoin() const; // 0 with a full bar

    // ---- The player has bought that nothing costs energy: for good, or for a time that still runs ----
    bool isFreeEnergy() const { return isUnlimitedInfiniteEnergy() || isLimitedFreeEnergyActive(); }
    bool isUnlimitedInfiniteEnergy() const;
    bool isLimitedFreeEnergyActive() const { return limitedEnergyTimespanLeft().ticks >= 0; }
    TimeSpan limitedEnergyTimespanLeft() const; // negative when none runs
    static TimeSpan ActiveTimespanLeft(const OwnedItems::OwnedItemDAO& item);
    // Time that was bought comes on top of what is left of the item's; with a setting of Config the longer of
    // both counts. Whoever calls it saves.
    static void AddTimespan(OwnedItems::OwnedItemDAO& item, TimeSpan bought);
    bool BuyFreePlay(); // of a day. False without the money, and while it is free anyway

protected:
    void OnFrame(float) override;

private:
    float secondsNotCounted = 0;
};

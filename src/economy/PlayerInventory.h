/*
 * Keeps the player's owned things in one saved list and answers for them by name or by Item. An
 * Item becomes its enumerator's text first, so both ways end in the same lookup by string.
 */
#pragma once

#include "base/EnumNames.h"
#include "economy/OwnedItems.h"
#include "foundation/core/Singleton.h"

// The player's own things.
class PlayerInventory : public Singleton<PlayerInventory> {
public:
    // Items that the game itself knows, under these names.
    enum class Item {
        // The text of these enumerators is the key in the saved file, so a renamed one no longer
        // finds what was bought.
        EasyModeItem,
        MediumModeItem,
        HardModeItem,
        NoAds,
        Trainer,
        FreeEnergy,
        FreeEnergyLimited
    };
    friend ENUM_NAMES(Item, EasyModeItem, MediumModeItem, HardModeItem, NoAds, Trainer, FreeEnergy,
                      FreeEnergyLimited);

    OwnedItems owned{"playerInventory.bytes"};

    bool IsOwned(const std::string& name) const { return owned.isOwned(name); }
    bool IsOwned(Item item) const { return IsOwned(std::string(EnumText(item))); }
    void BuyItem(const std::string& name, bool canStockpile) {
        owned.AddToOwned(name, canStockpile);
    } // takes no money
};

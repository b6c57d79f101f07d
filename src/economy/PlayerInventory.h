#pragma once

#include "economy/OwnedItems.h"
#include "foundation/core/Singleton.h"

// The player's own things.
class PlayerInventory : public Singleton<PlayerInventory> {
public:
    const OwnedItems owned{"playerInventory.bytes"};
};

#pragma once

#include "boxes/Loot.h"
#include "engine/core/PerGame.h"

#include <functional>

// Opens a box before the player's eyes. What is in it is his already, so without a screen that shows it nothing
// is lost.
struct LootShow {
    static inline PerGame<std::function<void(const Loot&)>> provided;
    static void Show(const Loot& loot) {
        if (const auto& show = *provided) show(loot);
    }
};

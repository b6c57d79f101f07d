#pragma once

#include "career/BossDefinition.h"
#include "engine/core/PerGame.h"

#include <memory>

// A city of the career.
struct CityDefinition {
    std::shared_ptr<BossDefinition> selectedPlayer; // who is played against

    static inline PerGame<std::shared_ptr<CityDefinition>> currentCity; // none outside the career
};

#pragma once

#include "engine/core/PerGame.h"

// Whether a match has the pause menu and the chat of earlier versions. Developers choose it, to compare.
struct OlderMenus {
    static inline PerGame<bool> areChosen;
};

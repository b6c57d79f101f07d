#pragma once

#include "engine/core/PerGame.h"

#include <string>

// Another career for this run of the game, as developers choose it: the files of its stages and of what lies
// on the table. They come before what experiments name; an empty name leaves it to them.
struct CareerSelector {
    std::string stagesPath, challengesPath;

    static CareerSelector& Active() {
        static PerGame<CareerSelector> active;
        return *active;
    }
};

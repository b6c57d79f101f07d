#pragma once

#include <string>

// How the player introduces himself on leaderboards.
struct Introduction {
    int rating = 0;            // as others see it
    std::string name, country; // the country in lower case

    static Introduction OfPlayer();
};

#pragma once

#include "engine/audio/Sound.h"
#include "sounds/Wave.h"

#include <functional>
#include <string>
#include <vector>

// How one sound is made. Several variations of it get numbers: NAME-1, NAME-2 ...
// Loudness is for the ear: played as they are, all sounds stand in natural proportion to one another.
struct Recipe {
    std::string name;
    int variations;
    double loudness;
    std::function<Wave(Random& random)> make;
    bool isAround = false; // made twice, for the left ear and the right one
};

std::vector<Recipe> TableSounds();     // balls, cue, cushions, pockets
std::vector<Recipe> InterfaceSounds(); // buttons, turns, clock, prizes
std::vector<Recipe> PeopleSounds();    // applause

// Loops in stereo.
Sound QuietRoom(Random& random);
Sound NightWind(Random& random); // over the land of the career

#pragma once

#include <string>

// A room of the lobby, as far as a match played in it asks.
struct RoomInfo {
    int room = 0;         // its kind, under which the player's matches in it are counted
    std::string roomName; // the key of its text
    int fee = 0;
    int prize = 0;          // in coins
    bool isOffline = false; // against the computer
    int mt = 0;             // cups: the most one can have here
    int wt = 0, lt = 0;     // ... for a win, for a loss
    int lootBoxSeason = 0;
    int bonusForMySeasonCue = 0; // for playing with a cue of that season
};

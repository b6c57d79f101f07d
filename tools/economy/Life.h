#pragma once

#include "base/Clock.h"
#include "base/Random.h"

#include <filesystem>
#include <string>
#include <vector>

// How long a day is played, and how well.
struct Habits {
    float wins = 0.5f; // share of the games
    double secondsADay = 3600;
    std::vector<std::string> switches; // that are on for him, or "NAME=VALUE"; useDeck is one, too
};

// What became of a player.
struct Biography {
    int games = 0;
    int stuck = 0;                           // times when there was nothing to play
    int firstUpgradeDay = 0, lastCueDay = 0; // counted from 1; 0 when it never came
    int cues = 0, levels = 0, boxes = 0, stages = 0;
    int cards = 0, lostCards = 0; // found in boxes; lost: of cues at their last level
    int owedBoxes = 0;            // of passed stages, without a place until the end
    int rank = 0, dearestFee = 0; // the player's own level, and what he paid for a game at most
    int64_t coins = 0, cash = 0;
    int64_t fewestCoins = 0; // at the end of a day
};

// Lives through some days with the game's own rooms, stages, boxes and prices: an hour each evening, in which
// a player opens what waits, plays what he can afford, and spends what he has.
Biography Live(const Habits& habits, int days, uint64_t seed, const std::filesystem::path& storage);

// Ways to make cash of cash, each as a sentence; none should be found.
std::vector<std::string> MoneyFromNothing(const std::filesystem::path& storage);

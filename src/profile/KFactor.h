#pragma once

#include "engine/data/Fields.h"

#include <vector>

// How much one game moves a rating, for players of a range of ratings and, if it says so, of matches played.
struct KFactorRange {
    float minRating = 0, maxRating = 10000;
    int priority = 0; // the highest wins, the earlier one on a tie
    bool isDefault = false;
    float k = 32;
    bool useMultiplayerMatchesRange = false;
    int minMatchesPlayed = 0, maxMatchesPlayed = 0;

    bool Fits(float rating, int matchesPlayed) const;
    // None only for an empty list.
    static const KFactorRange* Choose(const std::vector<KFactorRange>& ranges, float rating,
                                      int matchesPlayed);

    FIELDS(KFactorRange, NoBase, minRating, maxRating, priority, isDefault, k, useMultiplayerMatchesRange,
           minMatchesPlayed, maxMatchesPlayed)
};

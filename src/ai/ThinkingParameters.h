#pragma once

#include "ai/RandomFloat.h"
#include "base/Range.h"
#include "engine/data/Fields.h"

#include <vector>

// What an opponent at pool can do, however it thinks. Difficulties go from 0, easy, to 1.
struct SearchPlayerParameters {
    enum class OverridePlan { NoOverride, PotOverride, MissOverride };
    friend ENUM_NAMES(OverridePlan, NoOverride, PotOverride, MissOverride);

    FloatRange angleMissRange;  // of misses: how far beside the pocket, in balls
    FloatRange powerRange;      // likewise
    int powerNum = 0;           // how many strengths it tries
    std::vector<Vector3> spins; // on misses; none: no spin
    OverridePlan ballInHandOverridePlan = OverridePlan::NoOverride;
    OverridePlan eightBallOverridePlan = OverridePlan::NoOverride; // when the next pot would win
    FloatRange eightBallMissRange;
    float positionalSkill = 0; // 1: leaves itself the easiest next shot
    float ballSelectionDifficultyPreference = 0;
    float ballMaxDifficulty = 0; // tries nothing harder
    float ballInHandDifficultyPreference = 0;
    bool showAimingLines = false;
    // Nobody is always as sure: so much harder a pot feels, drawn for every shot. Whoever feels that it is
    // too hard misses it.
    RandomFloat doubt;

    FIELDS(SearchPlayerParameters, NoBase, angleMissRange, powerRange, powerNum, spins,
           ballInHandOverridePlan, eightBallOverridePlan, eightBallMissRange, positionalSkill,
           ballSelectionDifficultyPreference, ballMaxDifficulty, ballInHandDifficultyPreference,
           showAimingLines, doubt)
};

// Pots what lies within its range, up to so many in a visit.
struct DifficultyBasedThinkingParameters {
    int maxPotsPerTurn = 8;
    FloatRange difficulty;                         // below it always pots, above it always misses
    FloatRange desiredDifficulty;                  // of what a miss leaves to the other player
    std::vector<FloatRange> eightballDifficulties; // likewise, one for each visit on the last ball

    FIELDS(DifficultyBasedThinkingParameters, NoBase, maxPotsPerTurn, difficulty, desiredDifficulty,
           eightballDifficulties)
};

// Stays so many pots ahead of the other player.
struct KeepXDistanceThinkingParameters {
    int distanceInPots = 0; // below 0: behind
    int maxPotsPerTurn = 8;
    FloatRange difficulty, desiredDifficulty;
    std::vector<FloatRange> eightballDifficulties;

    FIELDS(KeepXDistanceThinkingParameters, NoBase, distanceInPots, maxPotsPerTurn, difficulty,
           desiredDifficulty, eightballDifficulties)
};

// Spreads its pots over so many visits.
struct PlayXTurnsThinkingParameters {
    int numOfTurns = 0;
    FloatRange difficulty, desiredDifficulty;

    FIELDS(PlayXTurnsThinkingParameters, NoBase, numOfTurns, difficulty, desiredDifficulty)
};

// Pots so many in each visit, and makes up for what was missing in earlier ones.
struct PotXInARowThinkingParameters {
    int breakLimit = 0;
    float desiredDifficulty = 0; // of what a miss leaves to the other player

    FIELDS(PotXInARowThinkingParameters, NoBase, breakLimit, desiredDifficulty)
};

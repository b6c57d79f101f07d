#pragma once

#include "ai/RandomFloat.h"

#include <string>
#include <vector>

// A first shot. (0, 0) puts the cue ball on the head spot and aims at the foot spot.
struct BreakShotDefinition {
    Vector2 normalizedCuePosition;
    Vector2 normalizedCollisionPosition; // in balls
    float power = 0;
    FIELDS(BreakShotDefinition, NoBase, normalizedCuePosition, normalizedCollisionPosition, power)
};

enum class ShotFilterType {
    Base,
    Lucky,
    TrickShot,
    WeakShot,
    Foul,
    SelfHarm,
    PotLastBallFoul,
    BlockPocket,
    MissShotNextToPocket,
    Scratch
};
ENUM_NAMES(ShotFilterType, Base, Lucky, TrickShot, WeakShot, Foul, SelfHarm, PotLastBallFoul, BlockPocket,
           MissShotNextToPocket, Scratch)

// A kind of shot that an opponent never plays, or plays alone.
struct ShotFilteringOptions {
    enum class FilterUse { Forbitten, Optional, Mandatory };
    friend ENUM_NAMES(FilterUse, Forbitten, Optional, Mandatory);

    ShotFilterType name = ShotFilterType::Base;
    FilterUse type = FilterUse::Forbitten;
    float forgotten = 0; // in this part of its turns it does not think of it
    FIELDS(ShotFilteringOptions, NoBase, name, type, forgotten)
};

// An opponent at snooker.
struct PlayerDefinition {
    std::string name;
    std::string playerType; // as screens say it
    int cueDefinition = 0, cueLevel = 0;
    std::vector<BreakShotDefinition> breakShots;
    std::vector<ShotFilteringOptions> shotFilterOptions;

    // How it judges a pot.
    std::vector<RandomFloat>
        offsets; // where on a ball it looks for a way to hit it, in radii; none: it hits nothing
    RandomFloat risk;
    RandomFloat baseDiff, angleDiff, distDiff;
    RandomFloat aimMult; // how much of the difficulty becomes a miss
    FloatRange baseDiffRange{0, 1}, angleDiffRange{1.4f, 2.4f}, distDiffRange{0.1f, 0.7f};

    // Pots.
    std::vector<SpinDef> potSpins; // none: it pots nothing
    int powerSteps = 4;
    FloatRange powerRange{0.1f, 1};
    RandomFloat potPowerFactorError, potPowerError;
    int searchPositions = 20; // of the cue ball in hand

    // Safeties.
    RandomFloat safetyPowerFactorError, safetyPowerError, safetyAngleError;
    int maxSafetySides = 2, maxSafetyLips = 0;
    int maxObjectSides = 2;

    // Ways out of a snooker.
    RandomFloat escapeStartAngleOffset;
    int escapeAngleSubdivisions = 10;
    std::vector<SpinDef> escapeSpins;
    int escapePowerSteps = 3;
    RandomFloat escapeAngleMiss;

    // When it has the balls put back after the other player's miss.
    RandomFloat minDifficultyToReturn, randomReturnSuccess;

    FIELDS(PlayerDefinition, NoBase, name, playerType, cueDefinition, cueLevel, breakShots, shotFilterOptions,
           offsets, risk, baseDiff, angleDiff, distDiff, aimMult, baseDiffRange, angleDiffRange,
           distDiffRange, potSpins, powerSteps, powerRange, potPowerFactorError, potPowerError,
           searchPositions, safetyPowerFactorError, safetyPowerError, safetyAngleError, maxSafetySides,
           maxSafetyLips, maxObjectSides, escapeStartAngleOffset, escapeAngleSubdivisions, escapeSpins,
           escapePowerSteps, escapeAngleMiss, minDifficultyToReturn, randomReturnSuccess)
};

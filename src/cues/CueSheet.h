#pragma once

#include "cues/CueProperty.h"
#include "economy/SingleCurrencyPrice.h"

#include <string>
#include <vector>

class PoolCueConfig;
class PoolCueDefinition;

// A cue in a few numbers: its stats at the last level, in percent points. A new cue has half of them, and
// each level brings it as much nearer as the next one.
struct PoolCueCSVDefinition {
    float power = 0, spin = 0, aim = 0, extraTime = 0;
    std::string statsToUseName; // of the upgrades; else those of its rarity
    FIELDS(PoolCueCSVDefinition, NoBase, power, spin, aim, extraTime, statsToUseName)

    float GetMaxValueForPropertyType(CuProperty property) const;
    float GetValueForPropertyTypeAtLevel(CuProperty property, int level, int lastLevel) const;
};

// What the upgrades of a kind of cue ask for, from the first on. There is one level more than upgrades.
struct UpgradeStats {
    struct SingleStat {
        SingleCurrencyPrice price;
        int cardsToCollect = 0;
        float timeToUpgradeMinutes = 0;
        FIELDS(SingleStat, NoBase, price, cardsToCollect, timeToUpgradeMinutes)
    };
    std::string name;
    std::vector<SingleStat> stats;
    FIELDS(UpgradeStats, NoBase, name, stats)
};

// Writes the levels of a cue that has none, and what the cue is without them.
void MakeLevels(PoolCueDefinition& cue, const PoolCueConfig& catalogue);

#pragma once

#include "cues/CueProperty.h"
#include "economy/SingleCurrencyPrice.h"

// One level of a cue: each property as a value for play, which computer and remote players take as it is, and
// as a stat of 0 to 1, from which the person's cue is worked out.
struct PoolCueParams {
    int cardsToCollect = 0; // before the next level
    float aimLength = 0, aimFocus = 0, aimDistance = 0, spin = 0, power = 0, extraTime = 0, aimBack = 0,
          breakPower = 0;
    float aimLengthStats = 0, aimFocusStats = 0, aimDistanceStats = 0, spinStats = 0, powerStats = 0,
          extraTimeStats = 0, aimBackStats = 0, breakPowerStats = 0;
    float timeToUpgradeHours = 0;
    SingleCurrencyPrice upgradePrice;
    int index = 0; // among the levels

    FIELDS(PoolCueParams, NoBase, cardsToCollect, aimLength, aimFocus, aimDistance, spin, power, extraTime,
           aimBack, breakPower, aimLengthStats, aimFocusStats, aimDistanceStats, spinStats, powerStats,
           extraTimeStats, aimBackStats, breakPowerStats, timeToUpgradeHours, upgradePrice)

    // 0 for a property that levels do not change.
    float GetValueForPropertyType(CuProperty property) const;
    float GetStatsValueForPropertyType(CuProperty property) const;
    void SetValueForPropertyType(CuProperty property, float value);
    void SetStatsValueForPropertyType(CuProperty property, float value);

    // With worse or better stats.
    friend PoolCueParams operator*(PoolCueParams params, float factor);
};

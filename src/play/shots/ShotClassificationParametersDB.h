#pragma once

#include "foundation/core/AssetSingleton.h"
#include "play/shots/ShotClassifier.h"

class ShotClassificationParametersDB : public AssetSingleton<ShotClassificationParametersDB> {
public:
    bool trickshotIsAlwaysTrue = false; // every fair pot is a trick shot
    ShotThresholds defaultParams;
    float snookerDifficultyThreshold = 0; // its table makes every pot harder
    ShotThresholds LimitsFor(bool isSnooker) const {
        ShotThresholds limits = defaultParams;
        if (isSnooker) limits.difficultyThreshold = snookerDifficultyThreshold;
        return limits;
    }
    FIELDS(ShotClassificationParametersDB, DataAsset, trickshotIsAlwaysTrue, defaultParams,
           snookerDifficultyThreshold)
};

#pragma once

#include "foundation/core/AssetSingleton.h"

// From where on a shot counts as something special.
class ShotClassificationParametersDB : public AssetSingleton<ShotClassificationParametersDB> {
public:
    struct Thresholds {
        float bankShotAngleThreshold = 0;    // degrees
        float bankShotLengthThreshold = 0;   // part of the table's length
        float offBankShotAngleThreshold = 0; // degrees
        FIELDS(Thresholds, NoBase, bankShotAngleThreshold, bankShotLengthThreshold, offBankShotAngleThreshold)
    };
    Thresholds defaultParams;
    FIELDS(ShotClassificationParametersDB, DataAsset, defaultParams)
};

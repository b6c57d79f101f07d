#pragma once

#include "foundation/core/AssetSingleton.h"

#include <vector>

// How much help the aim gives at one pressure: lengths in metres.
struct AimingPressureParams {
    float pressure = 0;
    float AimLineMaxLen = 0;
    float ForwardAimMaxLen = 0;       // aim lines from here on do not tell where the hit ball goes
    float CueVisualizationMaxLen = 0; // of the line that shows where the cue points
    float SpreadMaxLen = 0;
    float minPowerShake = 0;  // weaker shots do not sway
    float shakeAmplitude = 0; // degrees, at full power

    FIELDS(AimingPressureParams, NoBase, pressure, AimLineMaxLen, ForwardAimMaxLen, CueVisualizationMaxLen,
           SpreadMaxLen, minPowerShake, shakeAmplitude)

    static AimingPressureParams Lerp(const AimingPressureParams& a, const AimingPressureParams& b, float t);
};

struct PressureConfig {
    using AimingPressurePoint = AimingPressureParams;

    std::string name;
    std::vector<AimingPressurePoint> points; // in order of pressure
    FIELDS(PressureConfig, NoBase, name, points)

    AimingPressureParams ParamsForPressure(float pressure) const; // between the points
};

// The player's nerves: the higher the pressure, the shorter the lines and the more the aim sways.
class AimingPressureConfig : public AssetSingleton<AimingPressureConfig> {
public:
    float pressure = 0;
    std::vector<PressureConfig> configList; // the first one counts
    FIELDS(AimingPressureConfig, DataAsset, pressure, configList)

    AimingPressureParams GetParams() const { return GetParamsForPressure(pressure); }
    AimingPressureParams GetParamsForPressure(float atPressure) const;
};

#pragma once

#include "engine/data/Fields.h"

#include <string>
#include <vector>

struct AimingPressureParams;

struct AimCurve {
    float distance = 0;
    float height = 0;
    FIELDS(AimCurve, NoBase, distance, height)
};

struct AimRange {
    float aimLen = 0;
    std::vector<AimCurve> curve; // in order of distance
    FIELDS(AimRange, NoBase, aimLen, curve)

    // Rises from 0 to the first point and stays level behind the last.
    float HeightForDistance(float distance) const;
};

// How far a player's aim goes astray, in metres beside the pocket: by how straight the shot is (aimLen) and
// how far the ball has to go.
struct AimingDefinition {
    std::string name;
    std::vector<AimRange> aimRanges; // in order of aimLen
    AimRange cueAimRangeError;       // on top, by how far the ball lies beyond the end of the aim line
    FIELDS(AimingDefinition, NoBase, name, aimRanges, cueAimRangeError)

    float GetHeight(float length, float distance) const;
    float GetHeight(float cueToObjectDistance, const AimingPressureParams& pressureParams, float length,
                    float distance) const;
};

#pragma once

#include "base/Color.h"
#include "engine/data/Fields.h"

#include <vector>

// How the band between the cue's tip and the ball looks at one power, and how far the cue is drawn back.
struct RubberBandSettings {
    Color color{0, 0, 0, 0};
    float uvSpeed = 0; // textures a second
    float vibrationAmplitude = 0, vibrationFrequency = 0;
    float springStrength = 0;
    float cueDisplace = 0, cameraDisplace = 0;
    float cueStrengthHeight = 339;

    static RubberBandSettings Lerp(const RubberBandSettings& a, const RubberBandSettings& b, float n);
};

struct PowerConfig : RubberBandSettings {
    float power = 0; // 0 to 1
    bool fadeToNext = false;

    FIELDS(PowerConfig, NoBase, power, color, fadeToNext, uvSpeed, vibrationAmplitude, vibrationFrequency,
           springStrength, cueDisplace, cameraDisplace, cueStrengthHeight)

    const RubberBandSettings& settings() const { return *this; }
    // Between the points, which come in order of power.
    static RubberBandSettings GetSettingsForPower(const std::vector<PowerConfig>& points, float power);
};

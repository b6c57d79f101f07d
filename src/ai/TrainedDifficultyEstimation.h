#pragma once

#include "ai/DifficultyEstimation.h"

// These two ask networks trained on this device, by the tag of the question, and read them every time.

// How often people miss the shot.
class MissPercentDifficultyEstimation : public DifficultyEstimationBase {
public:
    float GetDifficulty(DifficultyEstimationParameters& parms) override;
};

// How much of where people's shots end lies outside the pocket. One network gives the deviation, one with
// "Mean" after its name the middle.
class MeanStdDevDifficultyEstimation : public DifficultyEstimationBase {
public:
    float GetDifficulty(DifficultyEstimationParameters& parms) override;

    static float Erf(float z, int iterations); // the series up to so many terms
    static float Integrate(float mean, float stdDev, float limitLeft, float limitRight, int iterations);
};

#pragma once

#include "engine/data/Fields.h"
#include "foundation/core/Singleton.h"

#include <array>
#include <optional>

// How the computer opponents err: the one source of their normally distributed values. Draws from the
// stream of the search.
class GaussDistribution : public Singleton<GaussDistribution> {
public:
    // Entry i: how likely a value lies between 0 and i hundredths of the deviation.
    static const std::array<float, 310>& standardNormalTable();
    static constexpr float standardNormalTableCoarsnes = 0.01f;

    float Next(); // around 0, deviation 1
    float Next(float mu, float sigma) { return Next() * sigma + mu; }

    // True as often as the chance of 0 to 1 says; 0 is never.
    bool getDecissionWithSuccess(float success);

    // How many deviations to each side hold this part of all values; 3.09 at most.
    static float GetStandardDeviationForProbability(float probability);

private:
    std::optional<float> _spareValue; // values come in pairs
};

struct GaussParams {
    float mean = 0;
    float sigma2 = 0; // twice the deviation
    FIELDS(GaussParams, NoBase, mean, sigma2)

    float Random() const { return mean + sigma2 * 0.5f * GaussDistribution::instance()->Next(); }
};

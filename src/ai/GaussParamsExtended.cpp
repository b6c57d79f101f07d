#include "ai/GaussParamsExtended.h"

#include "ai/GaussDistribution.h"
#include "base/MathEx.h"

#include <cmath>

namespace {
// All the way when the whole difference is none.
float PartOf(int scoreDiff, int whole) {
    return whole == 0 ? 1 : Clamp01(std::fabs(static_cast<float>(scoreDiff)) / static_cast<float>(whole));
}
} // namespace

float GaussParamsExtended::Random(int scoreDiff) const {
    float middle = median, spread = sigma2;
    const auto moveTo = [&](float otherMedian, float otherSigma2, float t) {
        middle = Lerp(median, otherMedian, t);
        spread = Lerp(sigma2, otherSigma2, t);
    };
    if (scoreDiff < 0 && useScoreAdjustForBest)
        moveTo(bestMedian, bestSigma2, PartOf(scoreDiff, scoreDiffForBest));
    if (scoreDiff > 0 && useScoreAdjustForWorst)
        moveTo(worstMedian, worstSigma2, PartOf(scoreDiff, scoreDiffForWorst));
    return GaussDistribution::instance()->Next(middle, 0.5f * spread);
}

float GaussParamsExtended::visualisableValue() const { return 1 / MathEx::Max(std::fabs(median), 0.01f); }

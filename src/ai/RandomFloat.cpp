/*
 * Yields the value of a trait, either fixed or drawn from the distribution that the data selects.
 * Only GetValue lets the score shift a draw; value() treats GaussScore like Gauss.
 */
#include "ai/RandomFloat.h"

#include "ai/GaussDistribution.h"

#include <cmath>

float RandomFloat::value() const {
    switch (distribution) {
    case Distribution::Simple:
        return Chance::Search().Range(min, max);
    case Distribution::Gauss:
    case Distribution::GaussScore:
        return GaussDistribution::instance()->Next(median, sigma2 * 0.5f);
    default:
        return val;
    }
}

float RandomFloat::GetValue(float scoreDifference) const {
    if (distribution != Distribution::GaussScore) return value();
    const float t = scoreRange.InverseLerp(scoreDifference);
    const float toTheEnd = std::fabs(scoreRange.InverseLerpZeroCenter(scoreDifference));
    // With toTheEnd at 0 the plain median and sigma2 hold, at 1 those of the ranges at t, and in
    // between a mixture.
    const float centre = Lerp(median, medianRange.Lerp(t), toTheEnd);
    const float spread = Lerp(sigma2, sigma2Range.Lerp(t), toTheEnd);
    return GaussDistribution::instance()->Next(centre, spread * 0.5f);
}

Vector3 SpinDef::value() const {
    const float side = x.value(); // drawn first
    return {side, y.value(), 0};
}

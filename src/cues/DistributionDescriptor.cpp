#include "cues/DistributionDescriptor.h"

#include <algorithm>

float DistributionDescriptor::QualityRange::GetValue(float stat) const {
    if (stat < 0 && canGoIntoNegative) {
        const float below = useNegativeCurve ? -negativeCurve(-stat) : stat;
        return Lerp(negativeValue, minMaxQuality.min, InverseLerp(-1, 0, below));
    }
    return minMaxQuality.Lerp(useCurve ? curve(Clamp01(stat)) : stat);
}

float DistributionDescriptor::QualityRange::GetValueMin(float stat) const {
    return minMaxQualityMin.Lerp(useCurve ? curve(Clamp01(stat)) : stat);
}

const DistributionDescriptor::QualityRange*
DistributionDescriptor::GetForProperty(CuProperty property) const {
    const auto found = std::ranges::find(qualityRanges, property, &QualityRange::property);
    return found == qualityRanges.end() ? nullptr : &*found;
}

float DistributionDescriptor::GetValue(CuProperty property, float stat) const {
    const QualityRange* range = GetForProperty(property);
    return range ? range->GetValue(stat) : 0;
}

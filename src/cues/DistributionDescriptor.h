#pragma once

#include "cues/CueProperty.h"
#include "cues/SpreadDefinition.h"
#include "engine/core/Curve.h"

#include <vector>

// What a stat of 0 to 1 is worth in play, for every property of a cue.
struct DistributionDescriptor {
    struct QualityRange {
        CuProperty property = CuProperty::Spin;
        FloatRange minMaxQuality;    // at stat 0 and 1
        FloatRange minMaxQualityMin; // the lower end of values that are ranges themselves
        bool canGoIntoNegative = false;
        float negativeValue = 0; // at stat -1
        bool useCurve = false;
        Curve curve;
        bool useNegativeCurve = false;
        Curve negativeCurve;

        FIELDS(QualityRange, NoBase, property, minMaxQuality, minMaxQualityMin, canGoIntoNegative,
               negativeValue, useCurve, curve, useNegativeCurve, negativeCurve)

        float GetValue(float normalizedStatsValue) const;
        float GetValueMin(float normalizedStatsValue) const;
    };

    std::vector<QualityRange> qualityRanges;
    bool useSpread = false; // aim lines fan out, the less the better the cue aims:
    SpreadDefinition minSpread, maxSpread;
    bool useSpreadCurve = false;
    Curve spreadCurve;

    FIELDS(DistributionDescriptor, NoBase, qualityRanges, useSpread, minSpread, maxSpread, useSpreadCurve,
           spreadCurve)

    const QualityRange* GetForProperty(CuProperty property) const; // none when the cues do not differ in it
    bool HasValueForProperty(CuProperty property) const { return GetForProperty(property); }
    // 0 for a property without a range.
    float GetValue(CuProperty property, float normalizedStatsValue) const;
};

#pragma once

#include "base/Range.h"
#include "engine/data/Fields.h"

// A trait of an opponent: the same every time, or drawn anew for every use.
struct RandomFloat {
    enum class Distribution {
        Constant,  // val
        Simple,    // from min to max, all alike
        Gauss,     // around the median
        GaussScore // likewise, and shifts with the score
    };
    friend ENUM_NAMES(Distribution, Constant, Simple, Gauss, GaussScore);

    Distribution distribution = Distribution::Constant;
    float val = 0;
    float min = 0, max = 0;
    float median = 0, sigma2 = 0; // sigma2: twice the deviation
    FloatRange scoreRange;        // at its ends, and beyond, the values of the next two hold
    FloatRange medianRange, sigma2Range;

    FIELDS(RandomFloat, NoBase, distribution, val, min, max, median, sigma2, scoreRange, medianRange,
           sigma2Range)

    float value() const;
    float GetValue(float scoreDifference) const;
};

struct SpinDef {
    RandomFloat x, y;
    FIELDS(SpinDef, NoBase, x, y)

    Vector3 value() const;
};

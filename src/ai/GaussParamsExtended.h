#pragma once

#include "engine/data/Fields.h"

// A normally distributed value that shifts with the score: towards `best` while behind, towards `worst` while
// ahead.
struct GaussParamsExtended {
    float median = 0, sigma2 = 0; // sigma2: twice the deviation
    bool useScoreAdjustForBest = false;
    float bestMedian = 0, bestSigma2 = 0;
    int scoreDiffForBest = 0;
    bool useScoreAdjustForWorst = false;
    float worstMedian = 0, worstSigma2 = 0;
    int scoreDiffForWorst = 0;

    FIELDS(GaussParamsExtended, NoBase, median, sigma2, useScoreAdjustForBest, bestMedian, bestSigma2,
           scoreDiffForBest, useScoreAdjustForWorst, worstMedian, worstSigma2, scoreDiffForWorst)

    float Random(int scoreDiff) const;
    float visualisableValue() const;
};

#pragma once

#include "play/Rules.h"

class PoolMatch;

// Puts potted colours back on their spots, the dearest first when some are taken.
void ReturnBalls(PoolMatch& match, const PoolBalls& potted);

// Colours come back while reds are left, after a red and after a foul; then they stay down in their order.
class ReturnColorsToPositionsRule : public SnookerResolutionRule {
public:
    void ApplyRule(HitInfo& currentHit, bool isFoul) override;
    void FillBallsToReturn(HitInfo& currentHit, PoolBalls& ballsToReturn) override;
};

// For turns that begin with a named ball on: all colours but that one come back.
class ReturnColorsToPositionsRuleStartNominate : public SnookerResolutionRule {
public:
    void ApplyRule(HitInfo& currentHit, bool isFoul) override;
    void FillBallsToReturn(HitInfo& currentHit, PoolBalls& ballsToReturn) override;
};

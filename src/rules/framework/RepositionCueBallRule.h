#pragma once

#include "play/Rules.h"

// Brings a potted cue ball back, to a free place around the middle of the table.
class RepositionCueBallRule : public SnookerResolutionRule {
public:
    void ApplyRule(HitInfo& currentHit, bool isFoul) override;
};

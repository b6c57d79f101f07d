#pragma once

#include "play/Rules.h"

// When at most one ball is left, the fourteen others are racked again. The last ball and the cue ball stay
// where they are, unless the rack needs the room. Every shot ends in OnReRack of the game.
class StraighPoolReRackingRule : public SnookerResolutionRule {
public:
    void ApplyRule(HitInfo& currentHit, bool isFoul) override;
};

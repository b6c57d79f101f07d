#pragma once

#include "players/ShotProgression.h"

// The cue of a strike that is shown again: drawn back, forward to the ball, and away.
class ReplayedStroke {
public:
    void Begin(const PoolMatch& match, int seat, const HitBallParams& hit);
    void ShowAt(float time);
    void End();

    float secondsTillHit() const { return stroke.durationTillHit(); }
    float totalSeconds() const { return stroke.totalDuration(); }

private:
    Ref<CueAnimator> cue;
    CueAnimator::ShotProgression stroke;
};

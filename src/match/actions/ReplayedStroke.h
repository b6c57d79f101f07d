#pragma once

#include "players/ShotProgression.h"

// The cue of a strike that is shown again: drawn back, forward to the ball, and away.
class ReplayedStroke {
public:
    void Begin(const PoolMatch& match, int seat, const HitBallParams& hit);
    void ShowAt(float time); // before 0 the player bends down
    void End();

    // Where the cue stands upright between two shots, as seen from the ball that it plays.
    struct Place {
        float angle = 0;
        Vector3 ball;
    };
    Place PlaceOfShot() const { return {stroke.state.hitParams.angle, stroke.state.cuePositon}; }
    void WalkFrom(const Place& from, float time) { Stand(from, time, 0); }
    void StepAway(const Place& from, float part) { Stand(from, 0, part); }
    void StepUp(float part) { Stand(PlaceOfShot(), 0, 1 - part); }

    float secondsToWalk() const { return stroke.p.changeCuePositionTime; }
    float secondsToBend() const { return stroke.p.durationUp; }
    float secondsTillHit() const { return stroke.durationTillHit(); }
    float totalSeconds() const { return stroke.totalDuration(); }

private:
    void Stand(const Place& from, float time, float away);

    Ref<CueAnimator> cue;
    CueAnimator::ShotProgression stroke;
};

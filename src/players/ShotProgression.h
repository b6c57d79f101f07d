#pragma once

#include "play/HitBallParams.h"
#include "players/CueAnimator.h"

class PoolCueDefinition;

// The stroke of a strike that is shown: back, forward to the ball, on through it, and up again. Its clock is
// the owner's. Before 0 the player comes down to the ball; the balls begin to move at durationTillHit.
class CueAnimator::ShotProgression {
public:
    struct ShotProgressionParams {
        float backUpDistance = 0.25f;       // metres that the cue is drawn back further
        float powerMult = 5;                // on the cue's speed, to look quick
        float minDuration = 0.005f;         // of the way forward, in seconds
        float backDuration = 0.5f;          // of the way back
        float durationUp = 1.5f;            // to stand up
        float changeCuePositionTime = 1.8f; // to walk to the next ball
    };
    ShotProgressionParams p; // changes count from the next Init

    void Init(CueAnimator& cueAnimator, const PoolStarter& starter, const PoolCueDefinition* playerCue,
              const HitBallParams& hitParams);
    void SetTransformsToTime(float time);
    float GetPhysicsTime(float time) const { return time > durationTillHit() ? time - durationTillHit() : 0; }

    float durationTillHit() const { return state.backDuration + state.duration; }
    float totalDuration() const { return durationTillHit() + state.slowDuration + state.durationUp; }

    // The cue stands upright and goes from another ball's place to where this strike is played from.
    void AnimateFromPos(float time, float angle, Vector3 cuePositon, float moveAwayModifier);
    PositionParams GetUprightPosition(float angle, Vector3 cuePositon, float moveAwayModifier) const;

    // The flat cue of the aim.
    void HideLines() const;
    void OnDisable() const; // and back

    struct State {
        float backDuration = 0, duration = 0, slowDuration = 0, durationUp = 0;
        float currentDistance = 0, distance = 0; // that the cue is drawn back at first, and at most
        float a = 0;                             // it speeds up towards the ball
        float slowdownVelocity = 0, slowA = 0;   // and slows down behind it
        PositionParams uprightPosition;
        Ref<const PoolStarter> starter;
        Ref<CueAnimator> cueAim;
        Vector3 cuePositon; // of the ball
        HitBallParams hitParams;
    };
    State state;

private:
    float OffsetAt(float time) const;
};

#pragma once

#include "play/shots/HitBallParams.h"
#include "players/CueAnimator.h"
#include "players/CueStroke.h"

// The stroke of a strike that is shown: back, forward to the ball, on through it, and up again. Its clock is
// the owner's. Before 0 the player comes down to the ball; the balls begin to move at durationTillHit. Who
// looks along the cue sees it come and go along its own line: upright it would stand before the balls.
class CueAnimator::ShotProgression {
public:
    using ShotProgressionParams = ::ShotProgressionParams;
    ShotProgressionParams p; // changes count from the next Init

    void Init(CueAnimator& cueAnimator, const PoolStarter& starter, const PoolCueDefinition* playerCue,
              const HitBallParams& hitParams);
    void SetTransformsToTime(float time);
    // The upright cue on its way from another place to this strike's, which takes changeCuePositionTime. It
    // may stand so many metres further from the table.
    void AnimateFromPos(float time, float angle, Vector3 cuePositon, float moveAwayModifier);
    PositionParams GetUprightPosition(float angle, Vector3 cuePositon, float moveAwayModifier) const;
    float GetPhysicsTime(float time) const { return time > durationTillHit() ? time - durationTillHit() : 0; }

    float durationTillHit() const { return state.durationTillHit(); }
    float totalDuration() const { return state.totalDuration() + state.durationUp; }

    // The flat cue of the aim.
    void HideLines() const;

    struct State : CueStroke {
        float durationUp = 0;
        PositionParams uprightPosition;
        Ref<const PoolStarter> starter;
        Ref<CueAnimator> cueAim;
        Vector3 cuePositon; // of the ball
        HitBallParams hitParams;
        std::optional<bool> isBeforeEye; // since the cue has left the ball
    };
    State state;

private:
    bool IsBeforeEye(float angle) const;
};

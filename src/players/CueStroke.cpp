/*
 * Works out the timing of a stroke once, then gives the cue's offset for any moment of it from
 * constant accelerations.
 */
#include "players/CueStroke.h"

#include "cues/PoolCueDefinition.h"
#include "play/PoolStarter.h"
#include "play/shots/HitBallParams.h"
#include "players/CueAnimator.h"

#include <algorithm>

CueStroke::CueStroke(const ShotProgressionParams& p, const PoolStarter& starter,
                     const PoolCueDefinition* playerCue, const HitBallParams& hitParams)
    : backDuration(p.backDuration),
      currentDistance(CueAnimator::DisplaceForPower(starter, hitParams.normPower)),
      distance(std::fabs(p.backUpDistance + currentDistance)) {
    constexpr float standstill = 0.01f; // so slow a cue would never arrive
    const float speed = playerCue ? p.powerMult * playerCue->speedRange.Lerp(hitParams.normPower) : 0;
    // Speeding up evenly from rest takes twice the distance over the final speed: 0.5 metres at 10
    // take 0.1 seconds.
    duration = std::max(speed > standstill ? 2 * distance / speed : 0, p.minDuration);
    if (duration > 0) a = 2 * distance / (duration * duration);

    // It comes to rest four radii past the ball's place.
    slowdownVelocity = 0.5f * hitParams.newVelocity.Magnitude();
    if (slowdownVelocity > 0) {
        // From v * v / (2 * 4 * radius). A ball that gets no speed leaves this at 0, and the cue
        // stops at the ball.
        slowA = slowdownVelocity * slowdownVelocity / (8 * starter.selectedTableConfig->ballRadius());
        slowDuration = slowdownVelocity / slowA;
    }
}

float CueStroke::OffsetAt(float time) const {
    if (time < backDuration) return Lerp(currentDistance, distance, time / backDuration);
    if (time < durationTillHit()) {
        const float forward = time - backDuration;
        return distance - 0.5f * a * forward * forward;
    }
    // Capped, as the parabola would otherwise bring the cue back.
    const float past = std::min(time - durationTillHit(), slowDuration);
    return -(slowdownVelocity * past - 0.5f * slowA * past * past);
}

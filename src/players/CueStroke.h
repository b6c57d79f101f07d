#pragma once

#include "engine/data/Fields.h"

class PoolCueDefinition;
class PoolStarter;
struct HitBallParams;

// How a stroke is shown. Seconds and metres.
struct ShotProgressionParams {
    float backUpDistance = 0.25f;       // that the cue is drawn back further
    float powerMult = 5;                // on the cue's speed, to look quick
    float minDuration = 0.005f;         // of the way forward
    float backDuration = 0.5f;          // of the way back
    float durationUp = 1.5f;            // to stand up
    float changeCuePositionTime = 1.8f; // to walk to the next shot

    FIELDS(ShotProgressionParams, NoBase, backUpDistance, powerMult, minDuration, backDuration, durationUp,
           changeCuePositionTime)
};

// The way of the cue in one stroke: back, ever faster to the ball, and on through it.
struct CueStroke {
    float backDuration = 0, duration = 0, slowDuration = 0;
    float currentDistance = 0, distance = 0; // that the cue is drawn back at first, and at most
    float a = 0;                             // it speeds up towards the ball
    float slowdownVelocity = 0, slowA = 0;   // and slows down behind it

    CueStroke() = default;
    CueStroke(const ShotProgressionParams& p, const PoolStarter& starter, const PoolCueDefinition* playerCue,
              const HitBallParams& hitParams);

    float durationTillHit() const { return backDuration + duration; }
    float totalDuration() const { return durationTillHit() + slowDuration; }
    // Metres between tip and ball; below 0 behind the ball's place.
    float OffsetAt(float time) const;
};

#pragma once

#include "engine/core/Curve.h"
#include "players/CueStroke.h"

// How an opponent moves at the table. Speeds are per second.
struct PlayerAnimationSetting {
    float standChangeSpeed = 2;
    float distanceChangeSpeed = 2;
    float cuePosChangeSpeed = 2;
    float aimAngleChangeSpeed = 50; // degrees
    Curve aimAngleChangeCurve, standupCurve, cuePosCurve;
    float initialProgressToStartStandDown = 0;
    float closeDistanceToTheTable = 0.3f, farDistanceToTheTable = 0.75f;

    // The practice strokes.
    float rockingDuration = 1;
    float rockingRepeats = 1;
    Curve rockingTimeCurve;
    float rockingAmplitude = 1;
    float hesitation = 0; // so many more before the hardest shots

    float delayBeforeHit = 0.5f, delayBeforeRock = 0.5f;
    ShotProgressionParams shotProgression;

    FIELDS(PlayerAnimationSetting, NoBase, standChangeSpeed, distanceChangeSpeed, cuePosChangeSpeed,
           aimAngleChangeSpeed, aimAngleChangeCurve, standupCurve, cuePosCurve,
           initialProgressToStartStandDown, closeDistanceToTheTable, farDistanceToTheTable, rockingDuration,
           rockingRepeats, rockingTimeCurve, rockingAmplitude, hesitation, delayBeforeHit, delayBeforeRock,
           shotProgression)
};

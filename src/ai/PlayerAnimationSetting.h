#pragma once

#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

// The stroke: back, and through the ball. Seconds and metres.
struct ShotProgressionParams {
    float backUpDistance = 0.25f;
    float powerMult = 5; // speed of the cue at full power
    float minDuration = 0.005f;
    float backDuration = 0.5f;
    float changeCuePositionTime = 1.8f;

    FIELDS(ShotProgressionParams, NoBase, backUpDistance, powerMult, minDuration, backDuration,
           changeCuePositionTime)
};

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

    float delayBeforeHit = 0.5f, delayBeforeRock = 0.5f;
    ShotProgressionParams shotProgression;

    FIELDS(PlayerAnimationSetting, NoBase, standChangeSpeed, distanceChangeSpeed, cuePosChangeSpeed,
           aimAngleChangeSpeed, aimAngleChangeCurve, standupCurve, cuePosCurve,
           initialProgressToStartStandDown, closeDistanceToTheTable, farDistanceToTheTable, rockingDuration,
           rockingRepeats, rockingTimeCurve, rockingAmplitude, delayBeforeHit, delayBeforeRock,
           shotProgression)
};

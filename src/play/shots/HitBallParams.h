#pragma once

#include "base/Quaternion.h"

#include <optional>

// One strike. Seats, opponents, replays and remote players all hand over the same record, and the same record
// gives the same balls.
struct HitBallParams {
    Vector3 cueBallPosition; // the struck ball's pose when the tip meets it
    Quaternion cueBallRotation;
    Vector3 newVelocity; // and how it leaves
    Vector3 newAngularVelocity;

    // The steps in which the shot is simulated. Without them the world uses its own.
    bool useIntegrateSym = false;
    float symDeltaTime = 0;
    float integrateDeltaTime = 0;

    // How it was aimed, for cameras, cue and history. Remote seats leave these at 0.
    float angle = 0; // degrees: 0 is +z, 90 is -x
    float normPower = 0;
    Vector3 spin;            // x to the right of the shot, y up; -1 to 1
    float verticalAngle = 0; // the cue's elevation in degrees
    int nominatedPocketIndex = 0;
    std::optional<int> aimingBall; // which of the match's balls was struck; the cue ball when absent
};

// The cue raised over what lies behind the ball.
struct AngleSpinResult {
    float angleDeg = 0;
    Vector3 newSpin;                // the strike moves up the ball when the cue cannot rise enough
    float height = 0, distance = 0; // of the obstacle that decided it, seen from the struck ball
};

// One frame of a strike that is being shown.
struct PlayerHitProgressParams {
    float standupiness = 0; // 0 at the strike, 1 when the player stands upright
    HitBallParams hitParams;
    Vector3 lastPosition; // where the struck ball will end
    Vector3 minEventDistance, maxEventDistance;
};

#pragma once

#include "base/EnumNames.h"
#include "base/Quaternion.h"

// How a player who is watched stands at the table: the computer, or somebody far away. Whoever plays that
// seat changes it, and draws it with a CueAnimator.
struct PlayerVisualState {
    enum class AnimationState {
        NotStarted,
        StartedPlayNotWalkedToTheTable,
        OnTheTableAiming,
        HittingTheBall
    };

    AnimationState animationState = AnimationState::NotStarted;
    bool shouldBeRendered = false;
    bool isAimLinesVisible = false;
    float standupAngle = 0; // 0 bent over the cue, 1 upright
    float aimAngle = 0;     // degrees: 0 is +z, 90 is -x
    Vector3 spin;
    Vector3 lookOffset;
    float lookAngle = 0;
    float power = 0;       // how far the cue is drawn back, as its seat measures it
    float powerOffset = 0; // metres more, in practice strokes
    Vector3 cuePosition;   // of the ball it aims with
    float distanceFromTable = 0;
    float yOffset = 0, lookYOffset = 0;
    float cueAngle = 0; // the cue's elevation in degrees
    float cueStickPositionRotate = 0;

    struct AimSettings {
        float angle = 0;
        float power = 0;
        Vector3 spin;

        static AimSettings Lerp(const AimSettings& a, const AimSettings& b, float t) {
            return {::Lerp(a.angle, b.angle, t), ::Lerp(a.power, b.power, t), ::Lerp(a.spin, b.spin, t)};
        }
    };
};

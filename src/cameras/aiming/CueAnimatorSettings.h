#pragma once

#include "base/Range.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"

// How a player carries the cue.
struct CueAnimatorSettings {
    enum class CueCarryType { CarryOnRight, Straight };
    friend ENUM_NAMES(CueCarryType, CarryOnRight, Straight);

    CueCarryType type = CueCarryType::CarryOnRight;
    // Upright at the rail: where the cue stands, seen by a player who looks along the shot (1) or straight at
    // the table (0), and where it points from there. x is to the side, y up and z ahead.
    float useDir = 0;
    Vector3 cuePosDisplace, cueLookPosDisplace;
    float cueFwdOffset = 0; // of the cue that lies behind the ball
    Curve getUpCurveCamera, getUpCurveCue;

    // The shadow on the cloth, from lying to standing up.
    FloatRange standupShadowRange{0, 0.2f};
    FloatRange orthoSizeRange{0.53f, 0.2f}, farClipPlaneRange{0.6f, 0.1f};

    FIELDS(CueAnimatorSettings, NoBase, type, useDir, cuePosDisplace, cueLookPosDisplace, cueFwdOffset,
           getUpCurveCamera, getUpCurveCue, standupShadowRange, orthoSizeRange, farClipPlaneRange)
};

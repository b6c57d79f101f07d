/*
 * Bundles what an aiming scheme needs for one frame into a plain aggregate, with a factory for the
 * common case. The ball lists are spans, and the cue, pressure and start-turn fields are raw
 * pointers, so whatever they refer to has to outlive the struct.
 */
#pragma once

#include "play/turns/StartTurnParams.h"

#include <span>

class PoolCueProperties;
struct PressureConfig;

// What a seat tells its aiming scheme in each frame. The lists stay the seat's.
struct TouchPositionParams {
    Vector3 spin;
    float power = 0; // 0 to 1
    const PoolCueProperties* cue = nullptr;
    std::span<const Ref<PoolBall>> availableBalls, nextAvailableBalls;
    bool inMoveInAnimation = false;
    bool isInTopView = false;
    float multForTopView = 0.5f;
    bool canMoveCueBall = false;
    float cueAngleDeg = 0; // its elevation
    bool isControllingLookSpin = false;
    const PressureConfig* pressureConfig = nullptr; // of the match, in place of the game's
    float pressure = 0;
    float lengthDistance = 0.5f;
    bool forceShowBallMarks = false;
    bool canSetNumbersOnBalls = false;
    bool canSetDesat = false;
    bool canHaveEffects = false;
    float effectsFactor = 1;
    float turnTime = 0; // seconds since the turn began
    const StartTurnParams* startTurnParams = nullptr;
    bool isVisible = true;

    static TouchPositionParams Create(Vector3 spin, float power, const PoolCueProperties* cue,
                                      const PoolBalls& availableBalls, float cueAngleDeg, bool canMoveCueBall,
                                      bool isInTopView, bool isControllingLookSpin) {
        // Designated initialisers must follow the order in which the fields are declared, so
        // moving a field above means moving it here too. Fields not named keep their defaults:
        // startTurnParams stays null, and isFirstBreak then answers false until a caller sets it.
        return {.spin = spin,
                .power = power,
                .cue = cue,
                .availableBalls = availableBalls,
                .isInTopView = isInTopView,
                .canMoveCueBall = canMoveCueBall,
                .cueAngleDeg = cueAngleDeg,
                .isControllingLookSpin = isControllingLookSpin};
    }
    bool isFirstBreak() const { return startTurnParams && startTurnParams->isFirstBreak; }
};

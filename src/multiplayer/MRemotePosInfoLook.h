#pragma once

#include "base/Vector.h"

// What one side of a match shows the other while it aims, many times a second.
struct MRemotePosInfoLook {
    bool isMyTurn = false;
    float aimAngle = 0;
    Vector3 cueBallPos;
    float lookAngle = 0;
    bool isLooking = false; // around the table
    Vector3 spin;
    float power = 0;
    float distanceFromTable = 0; // the camera's height
    Vector3 lookOffset;
    float lookDistanceFromTable = 0;
    int nominatedPocketIndex = noNomination;
    int version = 0; // the sender's message; above 0 with the clock:
    float turnMaxTime = 0, turnSpentTime = 0;

    static constexpr int noNomination = -1, isNominating = -2;
};

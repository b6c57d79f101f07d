#pragma once

#include "base/EnumNames.h"

// What a camera of the table is for, and for whom.

enum class SnookerCameraType {
    FlyAroundCamera, // aiming
    TopCamera,
    SpinCamera, // while the spin is chosen
    LookCamera, // while the player looks around
    PocketCamera,
    FollowBallCamera,
    IntroCamera
};
ENUM_NAMES(SnookerCameraType, FlyAroundCamera, TopCamera, SpinCamera, LookCamera, PocketCamera,
           FollowBallCamera, IntroCamera)

enum class CameraGroupType {
    Group0,
    Group1,
    Group2,
    Group3,
    Group4,
    Group5,
    Group6,
    Group7,
    Group8,
    Group9,
    Group10,
    Group11,
    Group12,
    Group13,
    Group14,
    Group15,
    Group16,
    DefaultGroup
};
ENUM_NAMES(CameraGroupType, Group0, Group1, Group2, Group3, Group4, Group5, Group6, Group7, Group8, Group9,
           Group10, Group11, Group12, Group13, Group14, Group15, Group16, DefaultGroup)

#pragma once

#include "base/EnumNames.h"

// The usual easing equations. Content stores the numbers.
enum class Easing {
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    QuintIn,
    QuintOut,
    QuintInOut,
    SineIn,
    SineOut,
    SineInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    CircIn,
    CircOut,
    CircInOut,
    Linear,
    Spring,
    BounceIn,
    BounceOut,
    BounceInOut,
    BackIn,
    BackOut,
    BackInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
};
ENUM_NAMES(Easing, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut, QuartIn, QuartOut, QuartInOut,
           QuintIn, QuintOut, QuintInOut, SineIn, SineOut, SineInOut, ExpoIn, ExpoOut, ExpoInOut, CircIn,
           CircOut, CircInOut, Linear, Spring, BounceIn, BounceOut, BounceInOut, BackIn, BackOut, BackInOut,
           ElasticIn, ElasticOut, ElasticInOut)

// From start at t = 0 to end at t = 1. The last frame of an animation may pass 1 a little.
float Ease(Easing easing, float start, float end, float t);

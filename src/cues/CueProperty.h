#pragma once

#include "base/EnumNames.h"

#include <cstdint>

// What cues differ in. Content and records hold names and numbers.
enum class CuProperty : int32_t {
    Spin,
    A_i_m, // length of the aim line
    Power,
    AddedTime, // for a shot
    Weight,    // shown only
    A_i_mDst,  // how far the aim reaches; shown as accuracy
    A_i_mBack, // length of the line behind
    Break,
    A_i_mSeparate3D, // the aim line, where the two views have lengths of their own
    A_i_mSeparate2D,
    A_i_mLWithDistance_Dst,
    A_i_mLWithDistance_Length,
};
ENUM_NAMES(CuProperty, Spin, A_i_m, Power, AddedTime, Weight, A_i_mDst, A_i_mBack, Break, A_i_mSeparate3D,
           A_i_mSeparate2D, A_i_mLWithDistance_Dst, A_i_mLWithDistance_Length)

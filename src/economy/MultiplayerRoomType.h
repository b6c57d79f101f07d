#pragma once

#include "base/EnumNames.h"

#include <cstdint>

// The rooms of the lobby, as records number them.
enum class MultiplayerRoomType : int32_t {
    PeeWee,
    Rookie,
    Pro,
    AllStar,
    Legend,
    King,
    Wizard,
    Warrior,
    Ninja,
    Training,
    Double,
    Elite,
    Club,
};
ENUM_NAMES(MultiplayerRoomType, PeeWee, Rookie, Pro, AllStar, Legend, King, Wizard, Warrior, Ninja, Training,
           Double, Elite, Club)

#pragma once

#include "foundation/core/KoruNotificationCenter.h"

#include <memory>

class PoolGameType;
struct GameDoneParams;
struct RoomInfo;

// A match in a room is over, and be it that the player has left.
struct MultiplayerGameOver : BusEvent {};

// It counts for the player: played to its end, or left.
struct MultiplayerGameComplete : BusEvent {
    bool isWon = false;
    const PoolGameType* gameType = nullptr;
    std::shared_ptr<const RoomInfo> roomInfo;
    GameDoneParams* result = nullptr; // will be shown, if any; whoever hears of the match may add to it
};

#pragma once

#include "foundation/localisation/L10NString.h"

#include <functional>

struct RoomInfo;

// The way into a room of the lobby.
class RoomDoor {
public:
    // Asks all that may stand in the way and says what does; else leads on to the match. `onEntered` hears of
    // that.
    static void Enter(RoomInfo& room, const std::function<void()>& onEntered = {});

    enum class Place { Card, Dialog };
    static L10NString LockText(const RoomInfo& room, Place place); // what opens it

    // Who meets people needs a network, and is told so...
    static bool IsReachable(const RoomInfo& room);
    // ... and a name, which the first match does without.
    static void AskName(const RoomInfo& room, std::function<void()> findMatch);
    static void FindMatch(RoomInfo& room);
};

#pragma once

#include "foundation/localisation/L10NString.h"

#include <functional>
#include <string>

struct RoomInfo;

// What the card of a room makes of it. Without people at its table it may lead elsewhere:
struct RoomSign {
    bool isGoingToCareer = false;
    std::string screenNameForOfflineRoom;
    bool usePoolClub = false; // so the career is called, and whoever needs it is led there
    std::string CareerName() const { return usePoolClub ? "Pool Club" : "Career"; }
};

// The way into a room of the lobby.
class RoomDoor {
public:
    // Asks all that may stand in the way and says what does; else leads on to the match. `onEntered` hears of
    // that.
    static void Enter(RoomInfo& room, const std::function<void()>& onEntered = {}, const RoomSign& sign = {});

    enum class Place { Card, Dialog };
    static L10NString LockText(const RoomInfo& room, Place place, const RoomSign& sign = {}); // what opens it

    // Who meets people needs a network, and is told so...
    static bool IsReachable(const RoomInfo& room);
    // ... and a name, which the first match does without.
    static void AskName(const RoomInfo& room, std::function<void()> findMatch);
    static void FindMatch(RoomInfo& room);

private:
    static bool LeadsElsewhere(const RoomInfo& room, const RoomSign& sign);
};

#pragma once

#include "engine/core/Routine.h"
#include "multiplayer/KoruNetworkRelay.h"

#include <memory>
#include <string>

struct RoomInfo;

// The stages of every way to an opponent. Each ends when its outcome is known, and says so in `succeeded`.
// What belongs to them must outlive them.
namespace ConnectionSteps {

// Anew, at the room's own server when it has one.
Routine ConnectToRelay(KoruNetworkRelay& network, std::shared_ptr<RoomInfo> room, bool& succeeded);
// A match server names the room where somebody of like skill will be.
Routine JoinServerFilter(KoruNetworkRelay& network, std::string family, int skill, std::string& roomName);
Routine JoinRandomRoom(KoruNetworkRelay& network, std::string lobby, int above, int below, bool& succeeded);
Routine JoinRoom(KoruNetworkRelay& network, std::string roomName, bool& succeeded);
// And waits there for the other one.
Routine MeetInRoom(KoruNetworkRelay& network, std::string roomName, bool& succeeded);

} // namespace ConnectionSteps

#pragma once

#include "multiplayer/RoomInfo.h"

#include <memory>

class KoruNetwork;

// The way back into a room's match after the connection was lost.
class NetworkConnector {
public:
    explicit NetworkConnector(std::shared_ptr<RoomInfo> roomInfo) : roomInfo(std::move(roomInfo)) {}

    const std::shared_ptr<RoomInfo> roomInfo;

    bool canAutoRejoin() const;
    void ConnectToNetwork(KoruNetwork& network) const;
    bool ReJoinRoom(KoruNetwork& network, const std::string& roomName) const;
};

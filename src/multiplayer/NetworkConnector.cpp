#include "multiplayer/NetworkConnector.h"

#include "foundation/core/ConfigBase.h"
#include "multiplayer/KoruNetwork.h"

bool NetworkConnector::canAutoRejoin() const {
    return roomInfo->connectionFlowType ==
           static_cast<int>(RoomInfo::ConnectionFlowType::ConnectToKoruServer);
}

void NetworkConnector::ConnectToNetwork(KoruNetwork& network) const {
    const std::string app = ConfigBase::instance()->GetMatchServerAppName();
    if (canAutoRejoin())
        network.StartServerWithSettings(
            app, {roomInfo->customServerAddress, roomInfo->serverPort, roomInfo->connectionProtocol});
    else
        network.Start(app);
}

bool NetworkConnector::ReJoinRoom(KoruNetwork& network, const std::string& roomName) const {
    return canAutoRejoin() ? network.ReJoinRoom(roomName, {.playerTTL = 60'000}) : network.JoinRoom(roomName);
}

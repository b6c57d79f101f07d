#include "multiplayer/ConnectionSteps.h"

#include "foundation/core/ConfigBase.h"
#include "multiplayer/NetworkConnector.h"

using RelayState = RealtimeClient::State;

namespace {

// Whatever was asked of the client is done when it has left this state.
Until WhileIn(const KoruNetworkRelay& network, RelayState state) {
    return {[&client = network.client, state] { return client.CurrentState() != state; }};
}

constexpr float waitForOpponent = 5, waitForServer = 20; // seconds

} // namespace

Routine ConnectionSteps::ConnectToRelay(KoruNetworkRelay& network, std::shared_ptr<RoomInfo> room,
                                        bool& succeeded) {
    network.StopServer();
    co_await NextFrame();
    if (room)
        NetworkConnector(room).ConnectToNetwork(network);
    else
        network.Start(ConfigBase::instance()->GetMatchServerAppName());
    const Until isDone = WhileIn(network, RelayState::Connecting);
    co_await isDone;
    succeeded = network.client.CurrentState() == RelayState::ConnectedToMaster;
}

// The server answers once it has a pair, and may have lost the question: it is asked again at times.
Routine ConnectionSteps::JoinServerFilter(KoruNetworkRelay& network, std::string family, int skill,
                                          std::string& roomName) {
    roomName.clear();
    if (!network.client.AskForMatch(family, skill)) co_return;
    const float since = GameClock::Current().RealTime();
    const Until isAnswered{[&client = network.client, since] {
        return !client.foundRoom.empty() || !client.IsConnected() ||
               GameClock::Current().RealTime() - since > waitForServer;
    }};
    co_await isAnswered;
    roomName = network.client.foundRoom;
}

Routine ConnectionSteps::JoinRandomRoom(KoruNetworkRelay& network, std::string lobby, int above, int below,
                                        bool& succeeded) {
    network.JoinRandomRoomWithFilter(lobby, above, below);
    const Until isDone = WhileIn(network, RelayState::Joining);
    co_await isDone;
    succeeded = network.IsInRoom();
}

Routine ConnectionSteps::JoinRoom(KoruNetworkRelay& network, std::string roomName, bool& succeeded) {
    network.JoinRoom(roomName);
    const Until isDone = WhileIn(network, RelayState::Joining);
    co_await isDone;
    succeeded = network.IsInRoom();
}

Routine ConnectionSteps::MeetInRoom(KoruNetworkRelay& network, std::string roomName, bool& succeeded) {
    network.JoinOrCreateRoom(roomName, {.emptyRoomTTL = 59'999});
    const Until isDone = WhileIn(network, RelayState::Joining);
    co_await isDone;
    const float since = GameClock::Current().Time();
    const Until hasComeOrNot{[&network, since] {
        return network.ConnectedPlayers() > 0 || !network.IsInRoom() ||
               GameClock::Current().Time() - since > waitForOpponent;
    }};
    co_await hasComeOrNot;
    succeeded = network.ConnectedPlayers() > 0;
}

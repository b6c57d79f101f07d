#include "multiplayer/KoruNetworkRelay.h"

#include "foundation/core/ConfigBase.h"
#include "multiplayer/realtime/NatsService.h"

#include <algorithm>

namespace {

constexpr int relayProtocolVersion = 4;

// For games without a service.
class Nowhere : public RealtimeService {
    void Connect(const std::string&, int) override {}
    void Disconnect() override {}
    State CurrentState() const override { return State::Disconnected; }
    void Find(const std::string&, std::function<void(Result, std::vector<Entry>)>) override {}
    void Write(const std::string&, Bytes, uint64_t, std::function<void(Result, uint64_t)>) override {}
    void Remove(const std::string&) override {}
    void Send(const std::string&, Bytes, bool) override {}
    void Listen(const std::string&, std::function<void(Bytes)>) override {}
    void Dispatch() override {}
};

struct OwnNetwork {
    KoruNetworkRelay network{KoruNetworkRelay::FindService()};
};
PerGame<OwnNetwork> ownNetwork;

} // namespace

std::unique_ptr<RealtimeService> KoruNetworkRelay::FindService() {
    if (*newService) return (*newService)();
    const std::string url = ConfigBase::instance()->GetRealtimeUrl();
    if (url.empty()) return std::make_unique<Nowhere>();
    return std::make_unique<NatsService>(NatsService::Settings{.url = url});
}

KoruNetwork* KoruNetwork::instance() { return &KoruNetworkRelay::Current(); }

KoruNetworkRelay& KoruNetworkRelay::Current() { return ownNetwork->network; }

KoruNetworkRelay::KoruNetworkRelay(std::unique_ptr<RealtimeService> service)
    : FramedNetwork(relayProtocolVersion), client(std::move(service)),
      messages(client.onMessage.Subscribe([this](const Bytes& frame) { Receive(frame); })) {}

bool KoruNetworkRelay::Start(const std::string& appName) {
    client.Connect(appName);
    return true;
}

bool KoruNetworkRelay::StartServerWithSettings(const std::string& appName,
                                               const KoruServerSettings& settings) {
    client.Connect(appName, settings.address, settings.port);
    return true;
}

int KoruNetworkRelay::ConnectedPlayers() const {
    return static_cast<int>(std::ranges::count(client.Others(), false, &RealtimeClient::Player::isInactive));
}

bool KoruNetworkRelay::CreateRoom(const std::string& name, const std::string& levelName, int maxPlayers,
                                  bool isVisible) {
    return client.Create(name, {.maxPlayers = maxPlayers, .lobby = isVisible ? levelName : ""});
}

bool KoruNetworkRelay::JoinOrCreateRoom(const std::string& roomName, const KoruRoomOptions& options) {
    return client.JoinOrCreate(roomName, {.keepsPlayers = options.playerTTL > 0});
}

bool KoruNetworkRelay::JoinRandomRoomWithFilter(const std::string& lobbyName, int above, int below) {
    return client.JoinRandom(lobbyName, above, below);
}

bool KoruNetworkRelay::CreateRoomForFilter(const std::string& lobbyName, int skill) {
    return client.Create({}, {.lobby = lobbyName, .skill = skill});
}

const Properties* KoruNetworkRelay::roomProperties() const {
    return IsInRoom() ? &client.RoomProperties() : nullptr;
}

const Property* KoruNetworkRelay::opponentProperty(const std::string& name) const {
    const auto others = client.Others();
    return others.empty() ? nullptr : client.PlayerProperty(others.front(), name);
}

void KoruNetworkRelay::Send(bool isReliable, int) {
    if (!isMessageTooLong()) client.Send(Frame(), isReliable);
}

void KoruNetworkRelay::SendPing(bool, int) { client.SendToSelf(Frame()); }

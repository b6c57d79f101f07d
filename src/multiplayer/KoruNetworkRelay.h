#pragma once

#include "multiplayer/FramedNetwork.h"
#include "multiplayer/realtime/RealtimeClient.h"

#include <functional>

// The game's network over the realtime service.
class KoruNetworkRelay : public FramedNetwork {
public:
    explicit KoruNetworkRelay(std::unique_ptr<RealtimeService> service);
    static KoruNetworkRelay& Current(); // the game's own
    static std::unique_ptr<RealtimeService> FindService();

    RealtimeClient client;

    bool Start(const std::string& appName) override;
    bool StartServerWithSettings(const std::string& appName, const KoruServerSettings& settings) override;
    void StopServer() override { client.Disconnect(); }

    int ConnectedPlayers() const override;
    bool CreateRoom(const std::string& name, const std::string& levelName, int maxPlayers,
                    bool isVisible) override;
    bool JoinRoom(const std::string& roomName) override { return client.Join(roomName); }
    bool JoinOrCreateRoom(const std::string& roomName, const KoruRoomOptions& options) override;
    bool JoinRandomRoomWithFilter(const std::string& lobbyName, int above, int below) override;
    bool CreateRoomForFilter(const std::string& lobbyName, int skill) override;
    void LeaveRoom() override { client.Leave(); }
    void KeepCompany() { client.KeepCompany(); } // from the beginning of a match on
    const Properties* roomProperties() const override;
    bool canSetRoomProperties() const override { return IsInRoom(); }
    void SetRoomProperties(const Properties& properties) override { client.SetRoomProperties(properties); }
    bool areRoomPropertiesTold() const override { return client.IsAllTold(); }
    void Claim(const std::string& what, bool isCertain) override { client.Claim(what, isCertain); }
    std::optional<bool> isClaimOurs(const std::string& what) const override {
        return client.IsClaimOurs(what);
    }
    void SetPlayerProperties(const Properties& properties) override {
        client.SetPlayerProperties(properties);
    }
    const Property* opponentProperty(const std::string& name) const override;

    void Send(bool isReliable, int channel) override;
    void SendPing(bool isReliable, int channel) override;
    using KoruNetwork::Send;
    using KoruNetwork::SendPing;

    bool IsInRoom() const { return client.CurrentState() == RealtimeClient::State::Joined; }

    // Another service than the one of the settings, for trials.
    static inline PerGame<std::function<std::unique_ptr<RealtimeService>()>> newService;

private:
    Subscription messages;
};

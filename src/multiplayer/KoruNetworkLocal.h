#pragma once

#include "multiplayer/FramedNetwork.h"

#include <memory>

// Matches of two players on one device, without any service: what one sends, the others have at once.
class KoruNetworkLocal {
public:
    class Client : public FramedNetwork {
    public:
        explicit Client(KoruNetworkLocal& local) : FramedNetwork(protocolVersion), local(local) {}

        const Properties* roomProperties() const override { return &local.properties; }
        bool canSetRoomProperties() const override { return true; }
        void SetRoomProperties(const Properties& properties) override { local.properties = properties; }
        void Send(bool isReliable, int channel) override { local.Deliver(*this, Frame()); }
        using KoruNetwork::Send;

    private:
        friend class KoruNetworkLocal;
        static constexpr int protocolVersion = 3; // without the opponent's clock
        KoruNetworkLocal& local;
    };

    void Reset(); // before the clients of a new match
    Client& CreateClient();

private:
    void Deliver(const Client& sender, const Bytes& frame);

    std::vector<std::unique_ptr<Client>> clients;
    Properties properties;
};

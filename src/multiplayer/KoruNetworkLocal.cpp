#include "multiplayer/KoruNetworkLocal.h"

void KoruNetworkLocal::Reset() {
    clients.clear();
    properties.clear();
}

KoruNetworkLocal::Client& KoruNetworkLocal::CreateClient() {
    return *clients.emplace_back(std::make_unique<Client>(*this));
}

void KoruNetworkLocal::Deliver(const Client& sender, const Bytes& frame) {
    for (const auto& client : clients)
        if (client.get() != &sender) client->Receive(frame);
}

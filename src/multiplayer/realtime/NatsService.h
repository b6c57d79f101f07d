#pragma once

#include "multiplayer/realtime/RealtimeService.h"

#include <memory>

// The service as it runs for all players: a NATS server, or a cluster of them. Its library waits for answers,
// so that happens on a thread of its own.
class NatsService : public RealtimeService {
public:
    struct Settings {
        std::string url; // "nats://host:port", or "tls://" to be sure that it is the right one
        std::string user, password;
        std::string authorities; // whom to trust, in PEM form; "" for those of the system
    };
    explicit NatsService(Settings settings);
    ~NatsService() override;

    void Connect(const std::string& address, int port) override;
    void Disconnect() override;
    State CurrentState() const override;
    int64_t BegunAt() const override;
    void Find(const std::string& keys, std::function<void(Result, std::vector<Entry>)> onFound) override;
    void Write(const std::string& key, Bytes value, uint64_t knownRevision,
               std::function<void(Result, uint64_t)> onWritten) override;
    void Remove(const std::string& key) override;
    void Send(const std::string& address, Bytes message, bool mayBeLost) override;
    void Listen(const std::string& address, std::function<void(Bytes)> onMessage) override;
    void Dispatch() override;

private:
    class Link;

    const Settings settings;
    std::shared_ptr<Link> link; // none while disconnected
    std::vector<std::shared_ptr<Link>> ending;
};

#pragma once

#include "base/Random.h"
#include "multiplayer/realtime/RealtimeService.h"

#include <deque>
#include <memory>

// A connection as phones have it: everything takes its time, some messages get lost, and at times there is no
// network at all. For tests and trials, over any service.
class ShakyLink : public RealtimeService {
public:
    ShakyLink(std::unique_ptr<RealtimeService> service, uint64_t seed)
        : service(std::move(service)), chance(seed) {}

    float delay = 0, jitter = 0; // seconds each way
    float loss = 0;              // part of those messages that may be lost
    bool isCut = false;          // nothing passes, and nobody says so

    void Connect(const std::string& address, int port) override;
    void Disconnect() override;
    State CurrentState() const override;
    int64_t BegunAt() const override { return service->BegunAt(); }
    void Find(const std::string& keys, std::function<void(Result, std::vector<Entry>)> onFound) override;
    void Write(const std::string& key, Bytes value, uint64_t knownRevision,
               std::function<void(Result, uint64_t)> onWritten) override;
    void Remove(const std::string& key) override;
    void Send(const std::string& address, Bytes message, bool mayBeLost) override;
    void Listen(const std::string& address, std::function<void(Bytes)> onMessage) override;
    void Dispatch() override;

private:
    struct Waiting {
        float until;
        std::function<void()> pass;
    };
    void Pass(std::deque<Waiting>& way, std::function<void()> call);
    void Move(std::deque<Waiting>& way);

    const std::unique_ptr<RealtimeService> service;
    Random chance;
    std::deque<Waiting> out, in; // in order, as over one connection
};

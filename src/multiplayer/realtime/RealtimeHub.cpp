#include "multiplayer/realtime/RealtimeHub.h"

#include "engine/core/GameClock.h"

namespace {

constexpr float entryLife = 60; // seconds

bool Matches(const std::string& key, const std::string& keys) {
    return keys.ends_with('>') ? key.starts_with(keys.substr(0, keys.size() - 1)) : key == keys;
}

} // namespace

class RealtimeHub::Connection : public RealtimeService {
public:
    explicit Connection(std::shared_ptr<RealtimeHub> hub) : hub(std::move(hub)) {}
    ~Connection() override { Disconnect(); }

    void Connect(const std::string&, int) override {
        Disconnect();
        state = State::Connecting;
        Later([this] { state = State::Connected; });
    }

    void Disconnect() override {
        std::erase_if(hub->listeners, [this](const auto& listener) { return listener.second == this; });
        arrived.clear();
        onMessage = nullptr;
        state = State::Disconnected;
    }

    State CurrentState() const override { return state; }
    int64_t BegunAt() const override { return state == State::Connected ? hub->begunAt : 0; }

    void Find(const std::string& keys, std::function<void(Result, std::vector<Entry>)> onFound) override {
        hub->Expire();
        std::vector<Entry> found;
        for (const auto& [key, stored] : hub->entries)
            if (Matches(key, keys)) found.push_back({key, stored.value, stored.revision});
        Answer(onFound, std::move(found));
    }

    void Write(const std::string& key, Bytes value, uint64_t knownRevision,
               std::function<void(Result, uint64_t)> onWritten) override {
        if (state != State::Connected) return Answer(onWritten, uint64_t{0});
        hub->Expire();
        const auto stored = hub->entries.find(key);
        const uint64_t revision = stored == hub->entries.end() ? 0 : stored->second.revision;
        if (revision != knownRevision)
            return Later([onWritten, revision] { onWritten(Result::Outdated, revision); });
        hub->entries[key] = {std::move(value), ++hub->lastRevision, GameClock::Current().RealTime()};
        Answer(onWritten, hub->lastRevision);
    }

    void Remove(const std::string& key) override {
        if (state == State::Connected) hub->entries.erase(key);
    }

    void Send(const std::string& address, Bytes message, bool) override {
        if (state != State::Connected) return;
        const auto [from, to] = hub->listeners.equal_range(address);
        for (auto listener = from; listener != to; ++listener)
            listener->second->Later([receiver = listener->second, message] {
                if (receiver->onMessage) receiver->onMessage(message);
            });
    }

    void Listen(const std::string& address, std::function<void(Bytes)> listener) override {
        std::erase_if(hub->listeners, [this](const auto& known) { return known.second == this; });
        onMessage = std::move(listener);
        hub->listeners.emplace(address, this);
    }

    void Dispatch() override {
        for (size_t left = arrived.size(); left > 0 && !arrived.empty(); left--) {
            const auto next = std::move(arrived.front());
            arrived.pop_front();
            next();
        }
    }

private:
    void Later(std::function<void()> call) { arrived.push_back(std::move(call)); }
    template<class Call, class Value> void Answer(Call call, Value value) {
        const Result result = state == State::Connected ? Result::Done : Result::Failed;
        Later([call, result, value = std::move(value)] { call(result, value); });
    }

    const std::shared_ptr<RealtimeHub> hub;
    std::deque<std::function<void()>> arrived;
    std::function<void(Bytes)> onMessage;
    State state = State::Disconnected;
};

std::unique_ptr<RealtimeService> RealtimeHub::NewConnection() {
    return std::make_unique<Connection>(shared_from_this());
}

size_t RealtimeHub::CountEntries(const std::string& keys) const {
    size_t count = 0;
    for (const auto& [key, stored] : entries)
        count += Matches(key, keys);
    return count;
}

void RealtimeHub::Expire() {
    const float now = GameClock::Current().RealTime();
    std::erase_if(entries, [=](const auto& entry) { return now - entry.second.writtenAt > entryLife; });
}

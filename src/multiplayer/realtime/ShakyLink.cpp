#include "multiplayer/realtime/ShakyLink.h"

#include "engine/core/GameClock.h"

#include <algorithm>
#include <utility>

namespace {

float LinkTime() { return GameClock::Current().RealTime(); }

} // namespace

// Nothing overtakes what was sent before it, and what meets a cut link is gone.
void ShakyLink::Pass(std::deque<Waiting>& way, std::function<void()> call) {
    if (isCut) return;
    const float until = LinkTime() + delay + chance.Range(0.f, jitter);
    way.push_back({std::max(until, way.empty() ? 0 : way.back().until), std::move(call)});
}

void ShakyLink::Move(std::deque<Waiting>& way) {
    if (isCut) way.clear();
    while (!way.empty() && way.front().until <= LinkTime()) {
        const auto pass = std::move(way.front().pass);
        way.pop_front();
        pass();
    }
}

void ShakyLink::Connect(const std::string& address, int port) {
    out.clear(), in.clear();
    if (!isCut) service->Connect(address, port);
}

void ShakyLink::Disconnect() {
    for (const Waiting& last : std::exchange(out, {}))
        if (!isCut) last.pass(); // a parting word still leaves
    in.clear();
    service->Disconnect();
}

RealtimeService::State ShakyLink::CurrentState() const { return service->CurrentState(); }

void ShakyLink::Find(const std::string& keys, std::function<void(Result, std::vector<Entry>)> onFound) {
    Pass(out, [=, this] {
        service->Find(keys, [=, this](Result result, std::vector<Entry> entries) {
            Pass(in, [=] { onFound(result, entries); });
        });
    });
}

void ShakyLink::Write(const std::string& key, Bytes value, uint64_t knownRevision,
                      std::function<void(Result, uint64_t)> onWritten) {
    Pass(out, [=, this] {
        service->Write(key, value, knownRevision, [=, this](Result result, uint64_t revision) {
            Pass(in, [=] { onWritten(result, revision); });
        });
    });
}

void ShakyLink::Remove(const std::string& key) {
    Pass(out, [=, this] { service->Remove(key); });
}

void ShakyLink::Send(const std::string& address, Bytes message, bool mayBeLost) {
    if (mayBeLost && chance.Value() < loss) return;
    Pass(out, [=, this] { service->Send(address, message, mayBeLost); });
}

void ShakyLink::Listen(const std::string& address, std::function<void(Bytes)> onMessage) {
    service->Listen(address, [=, this](Bytes message) { Pass(in, [=] { onMessage(message); }); });
}

void ShakyLink::Dispatch() {
    Move(out);
    service->Dispatch();
    Move(in);
}

#pragma once

#include "multiplayer/realtime/PlayerKeys.h"
#include "multiplayer/realtime/RealtimeService.h"

#include <map>
#include <memory>
#include <string>
#include <unordered_map>

// Pairs the players who ask for an opponent: whoever wants the same kind of room and is about as strong. The
// longer somebody waits, the less that matters. Both are told the name of a room where they will find each
// other.
class MatchServer {
public:
    MatchServer(std::unique_ptr<RealtimeService> service, std::string app);

    void Step(); // a few times a second
    bool IsConnected() const { return service->CurrentState() == RealtimeService::State::Connected; }
    size_t Waiting() const { return waiting.size(); }
    int pairsMade = 0;

private:
    struct Place {
        std::string family;
        int skill = 0;
        std::string address;
        auto operator<=>(const Place&) const = default;
    };
    struct Player {
        Bytes publicKey;
        float askedFirst = 0, askedLast = 0;
    };
    // Whoever wants the same kind of room sits together, by strength: if any two fit, two neighbours do. So
    // many who wait take little longer than few.
    using Queue = std::map<Place, Player>;

    void Hear(const Bytes& question);
    void Pair();
    static bool Fit(const Queue::value_type& a, const Queue::value_type& b);
    void Answer(const Queue::value_type& player, const std::string& roomName);
    Queue::iterator Forget(Queue::iterator player);

    const std::unique_ptr<RealtimeService> service;
    const std::string app;
    std::unique_ptr<PlayerKeys> keys; // new ones at times, for they remember everybody who was answered
    Queue waiting;
    std::unordered_map<std::string, Place> places; // of them, by address
    bool isListening = false;
    float nextTry = 0; // to reach the service, in the server's seconds
};

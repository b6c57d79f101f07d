#pragma once

#include "multiplayer/realtime/PlayerKeys.h"
#include "multiplayer/realtime/RealtimeService.h"

#include <memory>
#include <string>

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
    struct Player {
        std::string address;
        Bytes publicKey;
        std::string family;
        int skill = 0;
        float askedFirst = 0, askedLast = 0;
    };

    void Hear(const Bytes& question);
    bool Fit(const Player& a, const Player& b) const;
    void Answer(const Player& player, const std::string& roomName);

    const std::unique_ptr<RealtimeService> service;
    const std::string app;
    PlayerKeys keys;
    std::vector<Player> waiting; // by arrival
    bool isListening = false;
    float nextTry = 0; // to reach the service, in the server's seconds
};

#pragma once

#include "multiplayer/realtime/ByteStream.h"

#include <optional>
#include <string>
#include <vector>

// A room as the service keeps it: who is in it, and how to reach them.
struct RoomEntry {
    struct Player {
        int number = 0; // by arrival, from 1 on
        std::string id;
        std::string address;     // where he listens; nobody can guess it
        Bytes publicKey;         // of his messages
        bool isInactive = false; // dropped out, and may come back

        bool operator==(const Player&) const = default;
    };

    std::string name;
    std::string listedAs; // the key of its place in a lobby, while others may find it there
    int maxPlayers = 2;
    bool keepsPlayers = false; // who drops out keeps his place
    int lastNumber = 0;
    std::vector<Player> players;
    struct Claim {
        std::string what, owner; // a player's id
    } claim;                     // the last

    Player* Find(const std::string& id);

    Bytes Write() const;
    static std::optional<RoomEntry> Read(const Bytes& value);
};

// An open room in a lobby, under a key that tells how strong its host is: a search reads the bands of its own
// strength and not the world.
struct LobbyEntry {
    std::string roomName;
    int skill = 0;

    std::string Key(const std::string& lobby) const;
    // The keys of all that may lie between the two.
    static std::vector<std::string> KeysBetween(const std::string& lobby, int above, int below);

    Bytes Write() const;
    static std::optional<LobbyEntry> Read(const Bytes& value);
};

std::string RoomKey(const std::string& app, const std::string& roomName);
std::string MatchServerAddress(const std::string& app);
// Whoever sends to an address does so with his own rights, so one that a stranger names may be nothing else.
bool IsPlayerAddress(std::string_view address);

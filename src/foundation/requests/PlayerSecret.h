#pragma once

#include "foundation/core/Singleton.h"

#include <string>

struct HttpQuery;

// By this the game's server knows a player from somebody who only knows his number, which stands on every
// leaderboard. The server gives it to each device with the player's number; the device keeps it to itself and
// signs what it asks. docs/server.md says what a server does with it.
class PlayerSecret : public SingletonInit<PlayerSecret> {
public:
    void Init() override;
    void Take(const std::string& given); // by the server; "" from one that gives none
    void Sign(HttpQuery& query) const;

private:
    std::string secret;
};

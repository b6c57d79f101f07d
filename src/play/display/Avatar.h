#pragma once

#include <memory>
#include <string>

class MultiplayerProfileData;

namespace MatchDisplay {

// A picture from the network, else one of the game's own, else the player's.
struct Avatar {
    std::string imageUrl;
    std::string spriteName;
};

using Profile = std::shared_ptr<MultiplayerProfileData>;

} // namespace MatchDisplay

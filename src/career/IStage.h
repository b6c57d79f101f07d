#pragma once

#include <optional>
#include <string>

class PoolGameParams;

// A stage of the career or of a side quest, as matches and screens see it.
class IStage {
public:
    struct PlayerState {
        std::string name;
        int score = 0;
        float time = 0;              // seconds played
        std::string url, spriteName; // of the picture: an address, or one of the game's own
    };

    virtual ~IStage() = default;
    // The next one above the player in the stage's list.
    virtual std::optional<PlayerState> GetClosestPlayerToHuman(const PoolGameParams&) const { return {}; }
};

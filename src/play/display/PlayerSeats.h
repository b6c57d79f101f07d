#pragma once

#include "play/display/Avatar.h"

#include <string>

class PoolCueDefinition;

namespace MatchDisplay {

// Beside the table; the cue stands with whoever is not playing.
class PlayerSeats {
public:
    virtual ~PlayerSeats() = default;
    virtual void SetActive(bool) {}
    virtual void SetActivePlayer(int player) {}
    virtual void Init(int player, const std::string& name, int flag, const Avatar&) {}
    virtual void SetCue(int player, const PoolCueDefinition*) {}
};

} // namespace MatchDisplay

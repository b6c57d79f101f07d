#pragma once

#include "play/PlayerBreak.h"

// What one player has scored in a frame, visit by visit.
struct SnookerScore {
    int points = 0;
    std::vector<PlayerBreak> playerBreaks; // oldest first

    const PlayerBreak* lastBreak() const { return playerBreaks.empty() ? nullptr : &playerBreaks.back(); }
    PlayerBreak& activeBreak(); // begins a new one when the last is over
    const PlayerBreak* LastBreakFinishedForReason(TurnFinishReason reason) const;
};

#include "rules/snooker/SnookerScore.h"

#include <ranges>

PlayerBreak& SnookerScore::activeBreak() {
    if (playerBreaks.empty() || playerBreaks.back().isFinished()) playerBreaks.emplace_back();
    return playerBreaks.back();
}

const PlayerBreak* SnookerScore::LastBreakFinishedForReason(TurnFinishReason reason) const {
    for (const PlayerBreak& visit : playerBreaks | std::views::reverse)
        if (visit.isFinished() && visit.lastTurn() && visit.lastTurn()->turnFinishReason == reason)
            return &visit;
    return nullptr;
}

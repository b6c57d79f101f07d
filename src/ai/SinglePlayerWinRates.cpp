#include "ai/SinglePlayerWinRates.h"

#include <algorithm>

DESCRIBED(SinglePlayerWinRates)

float SinglePlayerWinRates::GetWinRate(const RoomRecord& room) const {
    int games = 0;
    for (const WinningRateRange& range : rates)
        if (games += range.numOfGames; room.timesPlayed < games) return range.winRate;
    return defaultRate;
}

bool SinglePlayerWinRates::shouldWin(const RoomRecord& room) const {
    const auto played = static_cast<float>(std::max(1, room.timesPlayed));
    return GetWinRate(room) >= static_cast<float>(room.wonGames) / played;
}

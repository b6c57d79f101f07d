/*
 * Compares the share of matches won in a room with a target that depends on how many were played
 * there.
 */
#include "ai/SinglePlayerWinRates.h"

#include <algorithm>

DESCRIBED(SinglePlayerWinRates)

float SinglePlayerWinRates::GetWinRate(const RoomRecord& played) const {
    int games = 0;
    // The ranges follow one another: with 5 and then 10 games, the first holds for 0 to 4 matches
    // played, the second for 5 to 14, and the default from 15 on.
    for (const WinningRateRange& range : rates)
        if (played.timesPlayed < (games += range.numOfGames)) return range.winRate;
    return defaultRate;
}

bool SinglePlayerWinRates::shouldWin(const RoomRecord& played) const {
    const float won =
        static_cast<float>(played.wonGames) / static_cast<float>(std::max(1, played.timesPlayed));
    return GetWinRate(played) >= won;
}

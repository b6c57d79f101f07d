#pragma once

#include "foundation/core/KoruNotificationCenter.h"
#include "social/LeaderboardsAdapter.h"

// The player has won something on a leaderboard.
struct LeaderboardPrizeEvent : BusEvent {
    explicit LeaderboardPrizeEvent(LeaderboardsAdapter::ClientPrize prize) : prize(std::move(prize)) {}
    LeaderboardsAdapter::ClientPrize prize;
};

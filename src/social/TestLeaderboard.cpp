/*
 * Builds a made-up leaderboard of 23 players in five prize ranges, picks one of them as the player
 * himself and hands the whole to an adapter.
 */
#include "base/Guid.h"
#include "base/Random.h"
#include "social/LeaderboardsAdapter.h"

LeaderboardsAdapter LeaderboardsAdapter::CreateTestSegmentedLeaderboard() {
    struct Range {
        const char* name;
        int entries, firstPlace;
    };
    ProtoModels::CombinationLeads leads;
    auto& board = leads.segmentedLeaderboards.AddNew();
    board.name = "World";
    // The ranges must join without a gap: firstPlace is the sum of the entries before it, so the
    // last range, 10 entries from 13, ends at index 22.
    for (const Range& range : {Range{"First Place", 1, 0},
                               {"Second Place", 1, 1},
                               {"Third Place", 1, 2},
                               {"Top 5%", 10, 3},
                               {"Top 10%", 10, 13}}) {
        auto& places = board.rankRange.AddNew();
        places.name = range.name;
        places.prizes = std::make_shared<Prize>();
        for (int i = 0; i < range.entries; i++) {
            auto& player = places.players.AddNew();
            player.name = "Test User";
            player.country = "ireland";
            player.playerId = NewGuid();
            player.stars = std::to_string(Chance::Looks().Range(400, 2800));
            // Falls by 10 a place, so the order by score agrees with the index: 10000 at index 0,
            // 9780 at index 22.
            player.score = std::to_string(10'000 - 10 * (range.firstPlace + i));
            player.leaderboardIndex = range.firstPlace + i;
        }
    }
    const auto& topFive = *board.rankRange[3];
    // Index 3 + 3 = 6 on the board, with a score of 9940.
    board.player = topFive.players[3];
    board.winnings = std::make_shared<Prize>();
    board.winnings->name = topFive.name;
    board.winnings->prize_coins = board.winnings->prize_cash = 10;
    return LeaderboardsAdapter(leads);
}

/*
 * Checks what LeaderboardsAdapter makes of a server's record: the bounds of the ranges, the
 * player's progress through them, and the worth of a prize. Board turns a short text into a
 * record, and Ranges prints the resulting bounds as text again, so a whole board fits in one
 * expectation.
 */
#include "engine/TestGame.h"
#include "social/LeaderboardsAdapter.h"

#include <gtest/gtest.h>

namespace {

using Segmented = LeaderboardsAdapter::SingleSegmentedLeaderboard;
using Record = Segmented::Record;

// "0:500 4:300 / 7:200* / 10:150 12:120": places and scores, ranges from the top, the player with a star.
std::shared_ptr<Record> Board(const std::string& text, int total) {
    const auto board = std::make_shared<Record>();
    board->totalInLead = total;
    // The first range is open from the start and each "/" opens another, so a "/" at the end or
    // two in a row leave an empty range.
    board->rankRange.AddNew();
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        if (word == "/") {
            board->rankRange.AddNew();
            continue;
        }
        auto& player = board->rankRange.back()->players.AddNew();
        // stoi stops at the colon, so "7:200*" gives 7. The score stays text, which lets a test
        // put in one that is no number.
        player.leaderboardIndex = std::stoi(word);
        player.score = word.substr(word.find(':') + 1);
        player.playerId = word;
        if (word.back() != '*') continue;
        player.score->pop_back();
        board->player = board->rankRange.back()->players.back();
    }
    return board;
}

// Prints the top and then the bottom of each range as index and score, or "none" if the board
// could make no ranges.
std::string Ranges(const Segmented& board) {
    if (!board.rankRangeDescriptorList()) return "none";
    std::string text;
    for (const auto& range : *board.rankRangeDescriptorList())
        for (const auto& end : {range.topBoundary, range.bottomBoundary})
            text += std::to_string(end.index) + ":" + std::to_string(end.score) + " ";
    return text;
}

TEST(Leaderboards, RangesReachToTheirNeighbours) {
    const auto ranges = [](const std::string& text) { return Ranges(Segmented(Board(text, 20))); };
    // The middle range grows until it meets its neighbours: from 4 + 1 = 5 with the score 300
    // above it, to 10 - 1 = 9 with the score 150 below it. The last range reaches down to the
    // total of 20 and a score of 0.
    EXPECT_EQ(ranges("0:500 4:300 / 7:200* / 10:150 12:120"), "0:500 4:300 5:300 9:150 10:150 20:0 ");
    EXPECT_EQ(ranges("2:400 6:200*"), "0:500 20:0 ");
    // An empty range in the middle is passed over and the last one joins the first. An empty range
    // at the end, or a score that is no number, leaves no ranges at all.
    EXPECT_EQ(ranges("0:500 4:300 / / 10:150* 12:120"), "0:500 4:300 5:300 20:0 ");
    EXPECT_EQ(ranges("0:500 4:300 / 7:200* /"), "none");
    EXPECT_EQ(ranges("0:500 4:x / 7:200*"), "none");
    // The largest and smallest int are cut to 1000000000 and -1, so the steps to 1000000001 and -2
    // cannot overflow.
    EXPECT_EQ(ranges("0:500 2147483647:300 / 7:200* / -2147483648:150"),
              "0:500 1000000000:300 1000000001:300 -2:150 -1:150 20:0 ");
}

TEST(Leaderboards, MoreCoinsBringThePlayerUp) {
    const Segmented board(Board("0:500 4:300 / 7:200* / 10:150 12:120", 20));
    // The whole part counts the ranges below the player, here one. Place 7 is halfway between 9
    // and 5, and 0.5 * 0.999 gives the rest, so a full range stays just short of the next whole
    // number.
    EXPECT_FLOAT_EQ(board.getPlayerRankStateByIndex().progress, 1.4995f);
    const auto more = [&](int coins) { return *board.getPlayerRankStateByScore(coins); };
    // 250 lies halfway from the player's 200 to the 300 at the top, which means place 6 and 1 +
    // 0.75 * 0.999. With 300 the player stands at the foot of the upper range, at place 4 and
    // progress 2.
    EXPECT_FLOAT_EQ(more(50).progress, 1.74925f);
    EXPECT_EQ(more(50).index, 6);
    EXPECT_FLOAT_EQ(more(100).progress, 2);
    EXPECT_EQ(more(100).index, 4);

    // No star, so the record has no player. By index that gives -1, while by score the player
    // stands at the very bottom, at progress 0 and place 20.
    const Segmented unranked(Board("0:500 4:300 / 10:150 12:120", 20));
    EXPECT_EQ(unranked.getPlayerRankStateByIndex().progress, -1);
    EXPECT_EQ(unranked.getPlayerRankStateByIndex().index, 20);
    EXPECT_FLOAT_EQ(unranked.getPlayerRankStateByScore(0)->progress, 0);
    EXPECT_EQ(unranked.getPlayerRankStateByScore(0)->index, 20);
    EXPECT_EQ(unranked.getStageName(-1), "Not Ranked");
}

TEST(Leaderboards, APrizeIsAllThatItsRewardsSay) {
    const auto worth = [](const std::string& rewards) {
        const auto prize = std::make_shared<LeaderboardsAdapter::Prize>();
        prize->prize_coins = 10;
        prize->prize_cash = 2;
        prize->rewards = rewards;
        const LeaderboardsAdapter::ClientPrize all(prize);
        return std::to_string(all.coins) + " " + std::to_string(all.cash) + " " + std::to_string(all.tokens);
    };
    // Rewards are added to the fixed prize: 10 + 5 coins and 3 tokens. The "x" is no number and
    // leaves the cash at 2.
    EXPECT_EQ(worth("coins=5,korudollars=x,tokens=3"), "15 2 3");
    // Only "coins=7" counts, for 10 + 7 = 17. The entry with spaces and the one with two equals
    // signs add nothing.
    EXPECT_EQ(worth("coins = 5,coins=1=2,coins=7"), "17 2 0");
    EXPECT_EQ(worth(""), "10 2 0");
}

} // namespace

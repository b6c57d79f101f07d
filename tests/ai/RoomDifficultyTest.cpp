#include "ai/RoomDifficultyConfig.h"

#include "ai/PoolAIPlayers.h"
#include "ai/SinglePlayerWinRates.h"
#include "engine/TestGame.h"

#include <gtest/gtest.h>

namespace {

using Outcome = MatchParameters::Outcome;
using Change = RoomDifficultyConfig::ChangeType;

TEST(RoomDifficulty, FollowsThePlayer) {
    const TestGame game;
    RoomDifficultyConfig config;
    RoomDifficultyConfig::RoomRecord played;
    const auto first = config.GetOutcomeForRoom("Quay", played);
    EXPECT_EQ(first->desiredOutcome, Outcome::Win);
    EXPECT_EQ(first->distanceKept, -1);
    EXPECT_EQ(first->servedDifficulty, 0);
    played.timesPlayed = 5;
    played.wonGames = 3;
    for (int i = 0; i < 20; i++)
        EXPECT_EQ(config.GetOutcomeForRoom("Quay", played), first); // it goes on from there
    EXPECT_EQ(first->desiredOutcome, Outcome::Lose);
    EXPECT_EQ(first->distanceKept, 7);
    EXPECT_EQ(first->servedDifficulty, 1);
    EXPECT_EQ(config.GetOutcomeForRoom("Loft", played)->distanceKept, 1);
}

// What the last matches were like decides which of the two changes.
TEST(RoomDifficulty, LooksAtMatchesWhereItShall) {
    const TestGame game;
    RoomDifficultyConfig config;
    auto& room = config.roomDifficulties.emplace_back();
    room.roomName = "Quay";
    room.avoidGameplayStatsData = false;
    room.winChangePriority = room.loseChangePriority = Change::DistanceKept;
    room.servedDifficultyBounds = {0.2f, 0.4f};
    room.turnsPerGameBounds = {4, 8};
    EXPECT_FALSE(config.GetOutcomeForRoom("Quay", {}));
    config.AddStats(
        "Quay", {.numPots = 3, .numTurnsPlayed = 6, .difficultySum = 6}); // too hard, as long as it should
    EXPECT_EQ(config.GetOutcomeForRoom("Quay", {})->distanceKept, 0);
    room.parameters->servedDifficulty = 0.5f;
    EXPECT_NEAR(config.GetOutcomeForRoom("Quay", {})->servedDifficulty, 0.3f, 0.001f);
    room.gameStats = {{.numPots = 3, .numTurnsPlayed = 6, .difficultySum = 2}};
    EXPECT_EQ(config.GetOutcomeForRoom("Quay", {})->distanceKept, -1);
}

// By how often he has played there, and how often he has won.
TEST(RoomDifficulty, SendsSomebodyWhomThePlayerShouldBeat) {
    const TestGame game;
    SinglePlayerWinRates::instance()->rates = {{0.9f, 5}, {0.5f, 10}};
    const auto sent = [](int played, int won) {
        SinglePlayerWinRates::RoomRecord record;
        record.timesPlayed = played;
        record.wonGames = won;
        return PoolAIPlayers::instance()->GetPlayerForRoom(record)->nameId;
    };
    EXPECT_EQ(sent(4, 3), "Amateur");
    EXPECT_EQ(sent(5, 3), "Master");
    EXPECT_EQ(sent(15, 6), "Amateur"); // two of five, as ever after
    EXPECT_EQ(sent(15, 7), "Master");
}

} // namespace

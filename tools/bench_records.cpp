// What it costs to save and load a player who has played for months.
#include "records/ProtoIO.h"
#include "records/models/PlayerModel.h"

#include <benchmark/benchmark.h>

using namespace ProtoModels;

namespace {

constexpr int64_t someTime = 638'000'000'000'000'000;
const std::string someGuid = "0f8fad5b-d9cb-469f-a165-70867728950e";

// Builds the same player on each call: 60 cues, 12 rooms, 100 games and 50 sessions. Nothing in it
// is random or read from the clock, so the sizes and times of two runs can be compared.
PlayerModel VeteranPlayer() {
    PlayerModel player;
    player.creationTime = player.lastTimeTookEnergy = player.lastTimeMoodBoost = someTime;
    player.coins = 12'345;
    player.lumoDollars = 9'876'543;
    player.name = "A player with a name";
    player.eloRating = 1234.5f;
    player.sfxVolume = player.musicVolume = player.ambientVolume = 50;
    player.selectedCues.Elements() = {"cue_oak", "cue_ash", "cue_night"};

    player.collectableItems = std::make_shared<CollectableItemsModel>();
    for (int i = 0; i < 60; i++) {
        auto& cue = player.collectableItems->items.AddNew();
        cue.name = "cue_number_" + std::to_string(i);
        // Levels go round from 0 to 6. Cue 10, for example, has level 3 and a count of 30.
        cue.level = static_cast<float>(i % 7);
        cue.totalCollectedCount = i * 3;
        cue.hasBeenLookedAt = cue.hasBeenUnlocked = true;
        cue.timeWhenGotNewCueTicks = someTime;
    }
    player.multiplayerRoomsData = std::make_shared<MultiplayerRoomsData>();
    for (int i = 0; i < 12; i++) {
        auto& room = player.multiplayerRoomsData->rooms.AddNew();
        // The numbers grow with the room: room 0 holds zeros, room 11 has 440 games, 231 of them
        // won, and 11,000,000 in cash.
        room.roomType = i;
        room.timesPlayed = 40 * i;
        room.wonGames = 21 * i;
        room.totalCashWon = 1'000'000 * i;
    }
    player.multiplayerStats = std::make_shared<MultiplayerStats>();
    for (int i = 0; i < 100; i++) {
        auto& game = player.multiplayerStats->games.AddNew();
        // Each game gets a time of its own, one tick after the game before.
        game.timeWhenPlayedTicks = someTime + i;
        game.potPercentage = 0.61f;
        game.breakMax = i;
        game.opponentId = someGuid;
        game.opponentFlag = i;
        game.myScore = 60 + i;
        game.opponentScore = 50;
        game.isGameWon = i % 2 == 0;
        game.gameIndex = i;
        game.opponentLevel = 12.5;
        game.coins = 500;
    }
    for (int i = 0; i < 50; i++) {
        auto& session = player.usageDataList.AddNew();
        session.timeSessionStart = session.lastTimeSessionExit = someTime + i;
        session.coinsUsed = i;
    }
    return player;
}

void WritePlayer(benchmark::State& state) {
    // The player is built before the loop, so only the writing is timed.
    const PlayerModel player = VeteranPlayer();
    size_t size = 0;
    // The player doesn't change between passes, so the size that the last one leaves stands for
    // all of them.
    for (auto _ : state)
        size = ProtoIO::SerializeToByteArray(&player)->size();
    state.counters["bytes"] = static_cast<double>(size);
}
BENCHMARK(WritePlayer)->Unit(benchmark::kMicrosecond);

void ReadPlayer(benchmark::State& state) {
    const PlayerModel player = VeteranPlayer();
    // Written once and untimed; each pass then parses these same bytes into a new player.
    const auto bytes = ProtoIO::SerializeToByteArray(&player);
    // Nobody uses the loaded player, so DoNotOptimize keeps the compiler from dropping the work.
    for (auto _ : state)
        benchmark::DoNotOptimize(ProtoIO::LoadFromByteStream<PlayerModel>(*bytes));
}
BENCHMARK(ReadPlayer)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();

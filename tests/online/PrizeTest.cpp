#include <gtest/gtest.h>

#include "backend/competitions/KoruPrizesBackend.h"
#include "backend/competitions/RoomResults.h"
#include "backend/competitions/WinningsCaller.h"
#include "backend/mail/AppServerMessagesManager.h"
#include "backend/mail/KoruServerMessages.h"
#include "economy/EnergyManager.h"
#include "engine/widgets/Label.h"
#include "foundation/requests/CompetitionRequests.h"
#include "foundation/switches/KoruAB.h"
#include "multiplayer/MultiplayerGameComplete.h"
#include "multiplayer/MultiplayerRooms.h"
#include "online/ServedGame.h"
#include "people/LeaderboardPositionDisplay.h"
#include "people/LeaderboardRankProgressBar.h"
#include "play/GameDoneParams.h"
#include "play/PoolStarter.h"
#include "play/TestMatch.h"
#include "profile/KoruPlayerSettings.h"
#include "social/LeaderboardPositionInfoManager.h"
#include "ui/widgets/UISprite.h"

#include <cmath>
#include <filesystem>

namespace {

using Backend = KoruServerRequestsBackend;

int64_t Coins() { return KoruPlayerSettings::instance()->walletManager->CurrencyCount(CurrencyType::coins); }

// One device with its files, over several starts.
class PrizeDevice {
public:
    explicit PrizeDevice(TestBackend& server) : server(server) {}

    std::unique_ptr<ServedGame> Start() { return std::make_unique<ServedGame>(server, folder.path); }
    void End(std::unique_ptr<ServedGame> game) { game->KeepFiles(folder.path); }

private:
    TestBackend& server;
    const TestFolder folder;
};

class Competition : public testing::Test {
protected:
    const TestFolder folder;
    TestBackend server{folder.path / "server"};
    std::atomic<int64_t> now = 1'000'000;
    PrizeDevice device{server};

    void SetUp() override {
        server.now = [this] { return now.load(); };
        server.competitionSeconds = 3600;
    }
    void Win(ServedGame& game, int coins) {
        const auto request = std::make_shared<UpdateRequest>(1000, "Ann", "ireland");
        request->SetScore(coins);
        ASSERT_TRUE(game.Ask(request, &Backend::ExecuteRequestAllInterfacesRequest)->response()->success);
    }
};

TEST_F(Competition, APrizeIsPaidOnceWhateverBreaks) {
    auto game = device.Start();
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 100);
    Win(*game, 100'000);
    game->GetScene().Make("Caller").Add<WinningsCaller>();
    const auto& prizes = *KoruPrizesBackend::instance();
    ASSERT_TRUE(game->PlayUntil([&] { return prizes.HasActiveCompTimestamp(); }));
    EXPECT_EQ(Coins(), 100);
    device.End(std::move(game));

    // The competition ends while the game is closed. Then answers are cut, and the game ends again and again.
    now = now + 3600;
    for (int start = 0; start < 30; start++) {
        server.cut = start < 20 ? 60 : 0;
        game = device.Start();
        game->GetScene().Make("Caller").Add<WinningsCaller>();
        for (int frame = 0; frame < start * 5; frame++) {
            game->Frame(0.005);
            std::this_thread::sleep_for(std::chrono::microseconds(300));
        }
        if (start == 29) {
            EXPECT_TRUE(
                game->PlayUntil([&] { return KoruPrizesBackend::instance()->HasActiveCompTimestamp(); }));
        }
        EXPECT_TRUE(Coins() == 100 || Coins() == 5100) << Coins();
        device.End(std::move(game));
    }
    game = device.Start();
    EXPECT_EQ(Coins(), 5100); // for the first place
}

TEST_F(Competition, AMatchThatCountsBringsThePlayerUp) {
    const auto game = device.Start();
    LeaderboardPositionInfoManager& places = **LeaderboardPositionInfoManager::instance;
    auto& first = game->GetScene().Make("First").Add<LeaderboardPositionDisplay>();
    first.myLabel = &first.Owner().AddChild("Text").Add<Label>();
    Backend::instance()->ExecuteGetPlayerId([](const std::string&) {});
    ASSERT_TRUE(game->PlayUntil([] { return !Backend::instance()->cachedPlayerId().empty(); }));
    first.ShowBeforeMatch(Backend::instance()->cachedPlayerId());
    first.FollowMatch();
    Win(*game, 100);
    places.ClearPlayerCache();
    EXPECT_TRUE(game->PlayUntil([&] { return !first.myLabel->Text().empty(); }));
    const auto find = [&] {
        std::string text;
        float progress = -2;
        places.GetPlayerPostion(Backend::instance()->cachedPlayerId(), [&](auto position) {
            text = position ? std::to_string(position->leadPositions[0]->leaderboardIndex) : "none";
        });
        for (int twice = 0; twice < 2; twice++)
            places.FetchLeaderBoardSegmentedData([&](auto boards) {
                progress =
                    boards ? boards->firstSegmentedLeaderboard()->getPlayerRankStateByIndex().progress : -1;
            });
        EXPECT_TRUE(game->PlayUntil([&] { return !text.empty() && progress > -2; }));
        return std::pair(text, progress);
    };
    const auto before = find();
    const int asked = server.asked;
    EXPECT_EQ(find(), before);
    EXPECT_EQ(server.asked, asked);

    // The result of the match waits until it has counted, and shows the way up.
    auto& way = game->GetScene().Make("Way").Add<LeaderboardRankProgressBar>();
    way.progressBar = &way.Owner().AddChild("Bar").Add<UISprite>();
    way.ShowBeforeMatch();
    const float shown = way.progressBar->FillAmount();
    EXPECT_EQ(shown, before.second - std::floor(before.second));
    way.FollowMatch();
    auto& place = game->GetScene().Make("Place").Add<LeaderboardPositionDisplay>();
    place.leadPosChangeLabel = &place.Owner().AddChild("Up").Add<Label>();
    place.ShowBeforeMatch(Backend::instance()->cachedPlayerId());
    place.FollowMatch();
    Win(*game, 100'000);
    game->Frames(10);
    EXPECT_EQ(way.progressBar->FillAmount(), shown);
    places.ClearPlayerCache();
    const auto after = find();
    EXPECT_EQ(after.first, "0");
    EXPECT_GT(after.second, before.second);
    game->Frames(120);
    EXPECT_EQ(way.progressBar->FillAmount(), after.second - std::floor(after.second));
    EXPECT_TRUE(game->PlayUntil([&] { return place.leadPosChangeLabel->Text() == "+" + before.first; }));
}

TEST_F(Competition, AWinInARoomCountsOnceForEachOpponent) {
    const auto game = device.Start();
    Scene& scene = game->GetScene();
    scene.Make("Results").Add<RoomResults>();
    auto& starter = scene.Make("Starter").Add<PoolStarter>();
    auto& match = scene.Make("Match").Add<TestMatch>();
    auto& rules = scene.Make("Rules").Add<PoolGameType>();
    rules.match = &match;
    match.starter = &starter;
    starter.gameParams = std::make_shared<PoolGameParams>();
    starter.gameParams->matchType = PoolGameParams::MatchType::Multiplayer;
    PoolGameParams::MultiplayerParams& online = starter.gameParams->multiplayerParams;
    RoomInfo& room = *MultiplayerRooms::instance()->FindRoomByType(MultiplayerRoomType::PeeWee);
    room.prize = 95;
    online.roomInfo = room.Shared();
    online.player1Pid = "1";
    const auto play = [&](const char* opponent, bool isWon) {
        online.player2Pid = opponent;
        GameDoneParams result;
        MultiplayerGameComplete played;
        played.result = &result;
        played.isWon = isWon;
        played.gameType = &rules;
        KoruNotificationCenter::instance()->BroadcastEvent(played);
        return result.isOutOfLeaderboards ? "out" : "";
    };
    const auto score = [&] {
        auto request = std::make_shared<SegmentedLeaderboardsRequest>(0, "");
        const auto answer = game->Ask(request, &Backend::ExecuteRequestWithPid)->response();
        const auto player = answer ? answer->segmentedLeaderboards[0]->player : nullptr;
        return player ? player->score.value_or("") : "";
    };
    EXPECT_STREQ(play("2", false), ""); // a lost match does not use the opponent up
    EXPECT_STREQ(play("2", true), "");
    EXPECT_STREQ(play("2", true), "out") << "and the player reads it";
    EXPECT_STREQ(play("1", true), "out");
    EXPECT_STREQ(play("3", true), "");
    EXPECT_TRUE(game->PlayUntil([&] { return score() == "190"; })) << score();

    KoruOptimize::ExperimentsDefinition without;
    without.defaultProperties.properties = {{.name = "use_leaderboards", .boolVal = false}};
    KoruAB::instance()->optimize.Init(without);
    EXPECT_STREQ(play("3", true), "");
}

TEST_F(Competition, GiftsAndLettersArePaidOnceWhateverBreaks) {
    auto game = device.Start();
    const auto wallet = [] { return KoruPlayerSettings::instance()->walletManager.get(); };
    wallet()->SetCurrency(CurrencyType::coins, 0);
    wallet()->SetCurrency(CurrencyType::korudollars, 0);
    std::shared_ptr<ProtoModels::ServerMessages> gifts;
    std::vector<AppServerMessagesManager::SingleMessage> letters;
    // What the mail shows.
    const auto ask = [&] {
        bool isThere = false;
        gifts = nullptr;
        KoruServerMessages::instance()->GetMessages(
            [&](ServerRequest& request) { gifts = request.GetResponse<ProtoModels::ServerMessages>(); });
        AppServerMessagesManager& manager = *AppServerMessagesManager::instance();
        const auto answer = manager.onNewMessages.Subscribe([&](auto&) { isThere = true; });
        manager.UpdateMessages();
        EXPECT_TRUE(game->PlayUntil([&] { return gifts && isThere; }));
        letters.clear();
        std::ranges::copy_if(manager.messageList(), std::back_inserter(letters),
                             [](const auto& letter) { return !letter.isRead(); });
    };
    // As who is impatient does it: closes the mail and opens it again, while the answers are on their way.
    const auto acceptThrice = [&] {
        std::string results;
        for (int i = 0; i < 3; i++) {
            KoruServerMessages::instance()->AcceptMessage(
                gifts->messages[0], [&](bool isDone) { results += isDone ? "+" : "-"; });
            AppServerMessagesManager::instance()->SetMessageToRead(letters[0], [&](auto result) {
                results += result == AppServerMessagesManager::ClaimResult::Paid ? "+" : "-";
            });
            game->Frames(2);
        }
        EXPECT_TRUE(game->PlayUntil([&] { return results.size() == 6; }));
        return results;
    };
    ask();
    ASSERT_EQ(letters.size(), 1u);
    EXPECT_EQ(letters[0].prizeSortingId(), "00000000003Top 5%");

    server.cut = 100; // the server hears everything, and no answer arrives
    EXPECT_EQ(acceptThrice(), "------");
    EXPECT_EQ(acceptThrice(), "------");
    EXPECT_EQ(Coins(), 0);
    server.cut = 0;
    device.End(std::move(game));
    game = device.Start();
    ask();
    ASSERT_EQ(gifts->messages.size(), 1u) << "though the server has forgotten it";
    ASSERT_EQ(letters.size(), 1u) << "though the server calls it read";
    server.delayMilliseconds = 50;
    EXPECT_EQ(acceptThrice(), "++++++");
    EXPECT_EQ(Coins(), 150);
    EXPECT_EQ(wallet()->CurrencyCount(CurrencyType::korudollars), 2);
    for (const int cut : {0, 100, 0}) { // out of the old list
        server.cut = cut;
        EXPECT_EQ(acceptThrice(), "------");
    }
    EXPECT_EQ(Coins(), 150);
    ask();
    EXPECT_TRUE(gifts->messages.empty());
    EXPECT_TRUE(letters.empty());
}

} // namespace

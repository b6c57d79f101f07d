#include <gtest/gtest.h>

#include "backend/challenges/DownloadedChallenge.h"
#include "backend/challenges/ServerChallenge.h"
#include "backend/events/OnlineEvent.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "foundation/records/SnookerProtoConverter.h"
#include "match/recording/RecMatch.h"
#include "online/ServedGame.h"
#include "play/TestMatch.h"
#include "play/stages/PoolChallenges.h"
#include "play/stages/WinScreenParams.h"

#include <random>

namespace {

// A match that ends as the test says.
class ToldScore : public PoolGameType {
public:
    FIELDS(ToldScore, Component)
    ChallengeScore score;
    ChallengeScore GetChallengeScore() const override { return score; }
};
DESCRIBED(ToldScore)

// A device of its own, with the table that matches need.
class Player : public ServedGame {
public:
    explicit Player(const TestBackend& server) : ServedGame(server) {
        StageResults::Show.Set([this](auto, auto shown) { result = std::move(shown); });
    }

    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
    std::shared_ptr<WinScreenParams> result;

    void Win(const std::shared_ptr<PoolGameParams>& params, ChallengeScore score) {
        starter.gameParams = params;
        SceneObject& object = GetScene().Make("Told match");
        auto& match = object.Add<TestMatch>();
        auto& told = object.Add<ToldScore>();
        match.starter = &starter;
        match.gameType = &told;
        told.match = &match;
        told.score = score;
        params->matchEventsDelegate->PoolMatchStart(match);
        params->matchEventsDelegate->PoolMatchEnd(PoolMatchEndParameters::Create(match, true, false, false));
        Frame();
        object.Destroy();
    }
};

class Others : public testing::Test {
protected:
    const TestFolder folder;
    TestBackend server{folder.path / "server"};
    void SetUp() override {
        server.now = [] { return 1'767'323'045; }; // that of the test's clock
    }

    static OnlineEvents::EventList Events(Player& player) {
        OnlineEvents::EventList events;
        OnlineEvents::instance()->GetOnlineEvents([&](const auto* list, const auto&) {
            if (list) events = *list;
        });
        EXPECT_TRUE(player.PlayUntil([&] { return !events.empty(); }));
        return events;
    }
};

TEST_F(Others, AnEventTakesTheBestOfEachPlayer) {
    for (int i = 0; i < 2; i++) {
        Player player(server);
        const auto events = Events(player);
        ASSERT_EQ(events.size(), 3u);
        EXPECT_TRUE(events[0]->isEnded());
        OnlineEvent& event = *events[1];
        EXPECT_TRUE(event.isActive() && event.CanBePlayed());
        EXPECT_FALSE(events[2]->isStarted());

        const auto play = [&](int points) {
            player.Win(event.GetPoolGameParams(), {points, 30});
            EXPECT_TRUE(player.result && player.result->onlineEvent.get() == &event);
            const auto isOver = [&] {
                const auto state = event.report->state;
                return state != EventScoreReport::State::Sending &&
                       state != EventScoreReport::State::Uploading;
            };
            EXPECT_TRUE(player.PlayUntil(isOver));
            return EnumText(event.report->state) + " " + event.report->message.ToString();
        };
        server.cut = 100;
        EXPECT_EQ(play(80 + i), "SendingFailed Can't connect the server. Retry?");
        server.cut = 0;
        event.report->Retry();
        ASSERT_TRUE(player.PlayUntil([&] { return event.report->state == EventScoreReport::State::Done; }));
        EXPECT_EQ(play(100 + i), "Done Congratulations! You rank [ffff00]First Place[-] in the leaderboard! "
                                 "[ffff00]1st place![-]");
        EXPECT_EQ(event.GetScore().score, 100 + i);
        EXPECT_TRUE(play(50).starts_with("NotSent Great Break!"));

        std::shared_ptr<LeaderboardsAdapter> board;
        event.GetLeaderboards([&](auto answer) { board = answer; });
        ASSERT_TRUE(player.PlayUntil([&] { return board != nullptr; }));
        const auto& ranges = board->firstSegmentedLeaderboard()->leaderboard->rankRange;
        EXPECT_EQ(ranges[0]->players[0]->score, std::to_string(100 + i));
        // Everybody may see how the best did it.
        const auto replay = player.Ask(
            std::make_shared<LeaderboardDataRequest>(event.eventId(), *ranges[0]->players[0]->replayId),
            &KoruServerRequestsBackend::ExecuteRequest);
        ASSERT_TRUE(replay->response() && replay->response()->playerRanking);
        EXPECT_EQ(replay->response()->playerRanking->score, std::to_string(100 + i));
        EXPECT_EQ(replay->response()->playerRankName, "First Place");
    }
}

TEST_F(Others, AnEventLaysItsBalls) {
    Player player(server);
    const auto event = Events(player)[1];
    player.starter.StartGame(event->GetPoolGameParams());
    player.Frames(60);
    const PoolMatch* match = player.starter.match.Get();
    ASSERT_TRUE(match);
    EXPECT_EQ(std::ranges::count_if(match->balls, [](const auto& ball) { return ball->inGame; }), 6);
    EXPECT_TRUE(match->cueBall->inGame);
}

TEST_F(Others, AChallengeOfOnePlayerIsBeatenByAnother) {
    {
        Player maker(server);
        const auto known = PoolChallenges::instance()->GetChallenge("s01");
        for (const char* title : {"Mine", "Mine, better named"}) {
            const auto upload = std::make_shared<UploadChallengeRequest>();
            upload->title = title;
            upload->stageId = "the same";
            upload->SetScreenshot(Bytes(20'000)); // as long as a real one
            upload->SetChallenge(
                *SnookerProtoConverter::ToRecord<ProtoModels::Snooker::Challenge>(known.get()));
            const auto done =
                maker.Ask(upload, &KoruServerRequestsBackend::ExecuteRequestAllInterfacesRequest);
            ASSERT_TRUE(done->response() && done->response()->success) << done->errorMessage;
        }
    }
    for (int i = 1; i <= 2; i++) {
        Player player(server);
        const auto search = player.Ask(std::make_shared<GetUserChallenges>(),
                                       &KoruServerRequestsBackend::ExecuteRequestWithPid);
        ASSERT_EQ(search->response()->challenges.size(), 1u);
        EXPECT_EQ(search->response()->challenges[0]->title, "Mine, better named");
        const auto challenge =
            ServerChallenges::instance()->GetOrCreateBackendForChallenge(*search->response()->challenges[0]);
        int tables = 0;
        for (int both = 0; both < 2; both++)
            challenge->LoadChallengeData([&](auto table) { tables += table != nullptr; });
        ASSERT_TRUE(player.PlayUntil([&] { return tables == 2; }));

        server.cut = 100; // whoever plays without a connection is heard of later
        player.Win(challenge->GetPoolGameParameters(), {10 * i, 20});
        ASSERT_TRUE(player.result && player.result->sendUpdateToLeaderboard);
        ASSERT_TRUE(player.PlayUntil(
            [&] { return challenge->report->status == ServerRequest::RequestStatus::Error; }));
        player.Frames(2);
        server.cut = 0;
        challenge->SendReport();
        ASSERT_TRUE(player.PlayUntil([&] { return challenge->Data().isBestPositionSet; }));
        // Not better, but counted as played: by the next match where the first one still asks.
        bool isCounted = false;
        for (int matches = 0; matches < 2 && !isCounted; matches++) {
            player.Win(challenge->GetPoolGameParameters(), {5, 20});
            isCounted = player.PlayUntil([&] { return challenge->Data().isDownloadIncrementSent; });
        }
        ASSERT_TRUE(isCounted);
        EXPECT_EQ(challenge->Data().bestPosition, 0);

        bool isNew = false;
        challenge->LoadChallengeFromServer([&](bool isThere) { isNew = isThere; });
        ASSERT_TRUE(player.PlayUntil([&] { return isNew; }));
        EXPECT_EQ(challenge->ServerCopy().download_count, i);
        EXPECT_EQ(challenge->leaderboard().rankings.size(), static_cast<size_t>(i));

        // Saves from the cloud have come while its screen is open: what he says then is kept as before.
        RecordFolder::onFilesReplaced()();
        bool isAccepted = false;
        challenge->Like([&](bool accepted) { isAccepted = accepted; });
        ASSERT_TRUE(player.PlayUntil([&] { return isAccepted; }));
        RecordFolder::onFilesReplaced()();
        EXPECT_TRUE(challenge->Data().isLiked && challenge->Data().isBestPositionSet);
    }
}

// Tables come from strangers: each reads and lies well, or is none.
TEST_F(Others, DamagedTablesAreNotPlayed) {
    Player player(server);
    std::mt19937 chance(7);
    const auto known = PoolChallenges::instance()->GetChallenge("s01");
    const Bytes whole = *ProtoIO::SerializeToByteArray(
        SnookerProtoConverter::ToRecord<ProtoModels::Snooker::Challenge>(known.get()).get());
    int played = 0;
    for (int i = 0; i < 3000; i++) {
        Bytes bytes = whole;
        for (int times = 0; times < 1 + i % 5; times++)
            bytes[chance() % bytes.size()] = static_cast<uint8_t>(chance());
        const auto table =
            ReadDownloaded(ProtoIO::LoadFromByteStream<ProtoModels::Snooker::Challenge>(bytes).get());
        if (!table) continue;
        played++;
        table->Init(nullptr);
        PoolGameParams params;
        table->FillPoolGameParams(params);
        ASSERT_TRUE(std::isfinite(table->cueBall->position.x));
    }
    EXPECT_GT(played, 0);
    EXPECT_LT(played, 3000);
}

} // namespace

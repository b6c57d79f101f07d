#include <gtest/gtest.h>

#include "backend/time/ServerTime.h"
#include "economy/TimeProvider.h"
#include "foundation/requests/CloudSyncRequests.h"
#include "foundation/requests/CompetitionRequests.h"
#include "foundation/requests/EventRequests.h"
#include "foundation/requests/IdentityRequests.h"
#include "foundation/requests/KoruRequestLimitter.h"
#include "foundation/requests/RequestCaches.h"
#include "foundation/requests/ServerAppSettings.h"
#include "foundation/requests/TextureRequest.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MultiplayerRooms.h"
#include "online/ServedGame.h"
#include "records/models/rooms/MultiplayerRooms.h"

#include <httplib.h>
#include <openssl/x509.h>

namespace {

using Status = ServerRequest::RequestStatus;
using Backend = KoruServerRequestsBackend;

// Sent through the operation that wants both, whose handle nobody needs here.
template<class T> std::shared_ptr<T> AskWithBoth(ServedGame& game, std::shared_ptr<T> request) {
    return game.Ask(request, &Backend::ExecuteRequestAllInterfacesRequest);
}

std::shared_ptr<UpdateCloudSyncDataRequest> Save(int id, const std::string& text) {
    const auto request = std::make_shared<UpdateCloudSyncDataRequest>();
    ProtoModels::CloudSyncData files;
    auto& file = files.files.AddNew();
    file.key = "player.bytes";
    file.data = text;
    request->AddData(files);
    request->SetVersionInfo(id, "guid" + std::to_string(id));
    return request;
}

TEST(Connection, TheServerKnowsThePlayerAndHisFilesAfterARestart) {
    const TestFolder folder;
    std::string pid;
    {
        TestBackend server(folder.path / "server");
        ServedGame game(server);
        const auto saved = AskWithBoth(game, Save(0, "Zmlyc3Q="));
        ASSERT_EQ(saved->status, Status::Success) << saved->errorMessage;
        pid = saved->pid;
        EXPECT_FALSE(pid.empty());
        EXPECT_EQ(saved->response()->snapshotGUID, "guid0");
        // Somebody who does not know the newest state gets it instead.
        EXPECT_EQ(*AskWithBoth(game, Save(0, "b3RoZXI="))->response()->files[0]->data, "Zmlyc3Q=");
        EXPECT_EQ(*AskWithBoth(game, Save(1, "c2Vjb25k"))->response()->files[0]->data, "c2Vjb25k");
    }
    TestBackend server(folder.path / "server");
    ServedGame game(server);
    KoruServerRequestsBackend::instance();
    const auto asked = AskWithBoth(game, std::make_shared<GetCloudSyncDataRequest>());
    EXPECT_NE(asked->pid, pid); // another installation
    EXPECT_TRUE(asked->response()->files.empty());
    EXPECT_EQ(server.store.ReadAll<ProtoModels::CloudSyncData::CloudSyncFile>("cloud/" + pid).size(), 1u);
}

// It stands on every leaderboard.
TEST(Connection, WhoKnowsAPlayersNumberIsNotThatPlayer) {
    const TestFolder folder;
    TestBackend server(folder.path / "server");
    std::string pid;
    const auto asAnn = [&](ServedGame& game) {
        const auto request = std::make_shared<GetCloudSyncDataRequest>();
        request->SetPid(pid);
        const auto nonce = game.Ask(std::make_shared<NonceRequest>(), &Backend::ExecuteRequest);
        request->SetNonce(*nonce->GetResponse<std::string>());
        return request;
    };
    {
        ServedGame ann(server);
        pid = AskWithBoth(ann, Save(0, "Zmlyc3Q="))->pid;
        ann.KeepFiles(folder.path / "ann");
    }
    {
        ServedGame stranger(server);
        EXPECT_EQ(AskWithBoth(stranger, Save(0, "b3RoZXI="))->status, Status::Success);
        const auto request = stranger.Ask(asAnn(stranger), &Backend::ExecuteRequest);
        EXPECT_EQ(request->status, Status::Error);
        EXPECT_EQ(request->errorMessage, "not signed by the player");
    }
    ServedGame ann(server, folder.path / "ann");
    EXPECT_EQ(ann.Ask(asAnn(ann), &Backend::ExecuteRequest)->response()->files.size(), 1u);
    // Nor does her own game ask it for whoever makes it the address of a picture.
    const auto picture = std::make_shared<TextureRequest>(asAnn(ann)->GetUrl());
    EXPECT_EQ(ann.Ask(picture, &Backend::ExecuteRequest)->errorMessage, "not signed by the player");
}

TEST(Connection, ForgedAndRepeatedQuestionsAreRefused) {
    const TestFolder folder;
    TestBackend server(folder.path / "server");
    ServedGame game(server);
    const auto request = std::make_shared<UpdateRequest>(1000, "Ann", "ireland");
    request->SetScore(20);
    EXPECT_EQ(AskWithBoth(game, request)->status, Status::Success);
    EXPECT_EQ(game.Ask(request, &Backend::ExecuteRequest)->status, Status::Error); // the same nonce
    EXPECT_EQ(request->errorMessage, "nonce was used or never given");
    KoruServerConstants::instance()->privateKey = "guessed";
    const auto forged = game.Ask(std::make_shared<AckPrizesRequest>(), &Backend::ExecuteRequest);
    EXPECT_EQ(forged->errorMessage, "wrong signature");
}

// Anybody can call himself a server.
TEST(Connection, AServerWithoutACertificateToTrustHearsNothing) {
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    httplib::SSLServer stranger(certificate.get(), key.get());
    std::atomic<int> heard = 0;
    stranger.Get(".*", [&](const httplib::Request&, httplib::Response&) { heard++; });
    const int port = stranger.bind_to_any_port("127.0.0.1");
    ASSERT_GT(port, 0);
    std::thread thread([&] { stranger.listen_after_bind(); });

    const TestFolder folder;
    TestBackend server(folder.path / "server");
    {
        ServedGame game(server);
        *KoruServerConstants::otherUrlBase = "https://127.0.0.1:" + std::to_string(port) + "/";
        const auto request = game.Ask(std::make_shared<NonceRequest>(), &Backend::ExecuteRequest);
        EXPECT_TRUE(request->wasSent);
        EXPECT_EQ(request->status, Status::Error);
    }
    stranger.stop();
    thread.join();
    EXPECT_EQ(heard, 0);
}

TEST(Connection, NobodyTurnsTheServersClock) {
    const TestFolder folder;
    TestBackend server(folder.path / "server");
    std::atomic<int64_t> now = 1'900'000'000;
    server.now = [&] { return now.load(); };
    ServedGame game(server);
    const TimeProvider& clock = TimeProvider::Server();
    EXPECT_FALSE(clock.IsTimeKnown());
    ASSERT_TRUE(game.PlayUntil([&] { return clock.IsTimeKnown(); }));
    game.time.utc -= 1000 * ticksPerSecond;
    const int64_t before = ToUnixSeconds(clock.currentTime());
    EXPECT_NEAR(static_cast<double>(before), 1'900'000'000, 2);
    game.Frames(100, 0.1);
    EXPECT_NEAR(static_cast<double>(ToUnixSeconds(clock.currentTime()) - before), 10, 1);

    now = now + 8 * 3600; // the night, while the game was open on a machine that slept
    game.time.utc += 8 * 3600 * ticksPerSecond;
    ASSERT_TRUE(game.PlayUntil([&] { return !clock.IsTimeKnown(); }));
    ASSERT_TRUE(game.PlayUntil([&] { return clock.IsTimeKnown(); }));
    EXPECT_NEAR(static_cast<double>(ToUnixSeconds(clock.currentTime())), static_cast<double>(now), 2);

    const auto pause = [&] {
        game.app.SetPaused(true);
        game.app.SetPaused(false);
    };
    pause();
    EXPECT_FALSE(clock.IsTimeKnown());

    ServerTime::instance()->securityType = ServerTime::SecurityType::OnlyStoppingTheAppResetsTime;
    ASSERT_TRUE(game.PlayUntil([&] { return clock.IsTimeKnown(); }));
    pause();
    EXPECT_TRUE(clock.IsTimeKnown());
}

// The laptop was closed at work and opened at home: what leads back over the old line waits in vain.
TEST(Connection, AfterTheMachinesSleepTheServerIsSoughtAnew) {
    httplib::Server server;
    std::vector<int> ways; // of each question
    server.Get(".*", [&](const httplib::Request& request, httplib::Response&) {
        ways.push_back(request.remote_port);
    });
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { server.listen_after_bind(); });
    {
        ServedGame game("http://127.0.0.1:" + std::to_string(port) + "/", {});
        for (const double hours : {0, 0, 8}) {
            game.time.Sleep(hours * 3600);
            game.Ask(std::make_shared<NonceRequest>(), &Backend::ExecuteRequest);
        }
    }
    server.stop();
    thread.join();
    ASSERT_EQ(ways.size(), 3u);
    EXPECT_EQ(ways[0], ways[1]);
    EXPECT_NE(ways[1], ways[2]);
}

// Whatever comes back: every request ends once, and only what reads is kept.
TEST(Connection, DamagedAnswersAndCutConnectionsAreSurvived) {
    const TestFolder folder;
    TestBackend server(folder.path / "server");
    ServedGame game(server);
    for (auto* trouble : {&server.damaged, &server.cut}) {
        *trouble = 100;
        int ended = 0, sent = 0;
        const int before = server.asked;
        while (server.asked < before + 1000) {
            const auto send = [&](std::shared_ptr<ServerRequest> request) {
                request->cache = ServerRequest::CacheStategy::CacheToFile;
                sent++;
                Backend::instance()->ExecuteRequestAllInterfacesRequest(request,
                                                                        [&](ServerRequest&) { ended++; });
            };
            for (int i = 0; i < 2; i++) { // the server's queue is short
                send(std::make_shared<SegmentedLeaderboardsRequest>(sent, "ireland"));
                send(std::make_shared<UpdateRequest>(sent, "Ann", "ireland"));
            }
            ASSERT_TRUE(game.PlayUntil([&] { return ended == sent; }));
        }
        game.Frame(1);
        EXPECT_EQ(ended, sent);
        *trouble = 0;
    }
    int kept = 0;
    const Files::Path cache = KoruFileIO::instance().GetInternalPath() / "cache";
    for (const auto& file : std::filesystem::directory_iterator(cache)) {
        const auto request =
            ProtoIO::LoadFromByteStream<ProtoModels::RequestCache::Request>(*Files::Read(file.path()));
        ASSERT_TRUE(request);
        kept++;
        const bool isList = request->key->find("segmentedLead") != std::string::npos;
        EXPECT_TRUE(isList ? ProtoIO::LoadFromBase64String<ProtoModels::CombinationLeads>(
                                 *request->bytesString) != nullptr
                           : ProtoIO::LoadFromBase64String<ProtoModels::StatusMessage>(
                                 *request->bytesString) != nullptr);
    }
    EXPECT_GT(kept, 0);
}

TEST(Connection, PicturesOfOthersCannotFloodTheGame) {
    const TestFolder folder;
    TestBackend server(folder.path / "server");
    {
        const auto text = [](const Bytes& bytes) { return std::string(bytes.begin(), bytes.end()); };
        const std::lock_guard lock(server.mutex);
        server.store.Put("file", "small", text(Image(8, 8, {10, 20, 30, 255}).EncodePng()));
        server.store.Put("file", "large", text(Image(1600, 900, {10, 20, 30, 255}).EncodePng()));
        server.store.Put("file", "wide", text(Image(4000, 1).EncodePng()));
        server.store.Put("file", "long", std::string(3 << 20, 'x'));
    }
    ServedGame game(server);
    std::string widths;
    int answers = 0;
    const auto ask = [&](const std::string& name, std::string address = {}) {
        if (address.empty()) address = server.Address();
        KoruRequestLimitter::instance()->Add(
            TextureRequest::DownloadImage(address + "files/" + name, [&, name](ServerRequest& request) {
                const auto picture = request.GetResponse<Texture>();
                if (picture) widths += name + std::to_string(picture->Width());
                answers++;
            }));
    };
    for (const char* name : {"small", "wide", "long", "missing"})
        ask(name);
    ASSERT_TRUE(game.PlayUntil([&] { return answers == 4; }));
    EXPECT_EQ(widths, "small8");
    ask("large");
    ASSERT_TRUE(game.PlayUntil([&] { return answers == 5; }));
    EXPECT_EQ(widths, "small8large512");
    const int asked = server.asked;
    ask("small");
    ASSERT_TRUE(game.PlayUntil([&] { return answers == 6; }));
    EXPECT_EQ(widths, "small8large512small8");
    // The same place under another name, to which the game has a connection: nobody sends it around in the
    // player's own network.
    std::string nearby = server.Address();
    nearby.replace(nearby.find("127.0.0.1"), 9, "localhost");
    *KoruServerConstants::otherUrlBase = nearby;
    game.Ask(std::make_shared<ServerTimeRequest>(), &Backend::ExecuteRequest);
    *KoruServerConstants::otherUrlBase = server.Address();
    EXPECT_EQ(server.asked, asked + 1);
    ask("small", nearby);
    ASSERT_TRUE(game.PlayUntil([&] { return answers == 7; }));
    EXPECT_EQ(widths, "small8large512small8");
    game.Ask(std::make_shared<LeaderboardDataRequest>("event", nearby + "files/small"),
             &Backend::ExecuteRequest);
    EXPECT_EQ(server.asked, asked + 1);
}

// Rooms that this version can't read leave those built in.
TEST(Connection, TheServerSetsTheRoomsOfThePlayer) {
    const TestFolder folder;
    TestBackend server(folder.path / "server");
    ServedGame game(server);
    const auto ask = [&](const std::string& text) {
        ProtoModels::Position position;
        position.name = KoruTest::roomsPositionName();
        auto& variant = position.data.AddNew();
        variant.type = ServerAppSettings::RoomsFileType;
        variant.value = std::make_shared<ProtoModels::Position::PositionDataValue>();
        variant.value->value = text;
        {
            const std::lock_guard lock(server.mutex);
            server.store.Write("position", "rooms", position);
        }
        bool isDone = false;
        const Subscription answer = ServerAppSettings::instance()->onRequestComplete.Subscribe(
            [&](ServerRequest&) { isDone = true; });
        ServerAppSettings::instance()->RequestServer();
        EXPECT_TRUE(game.PlayUntil([&] { return isDone; }));
        game.Frame(601); // then it asks anew
        return MultiplayerRooms::Active().rooms[0].fee;
    };
    auto rooms = MultiplayerRooms::instance()->ToRecord();
    const int builtIn = rooms.rooms[0]->fee;
    EXPECT_EQ(MultiplayerRooms::Active().rooms[0].fee, builtIn);
    rooms.rooms[0]->fee = 77;
    EXPECT_EQ(ask(ProtoIO::SerializeToByte64(rooms)), 77);
    KoruOptimize::ExperimentsDefinition others;
    others.defaultProperties.properties = {{.name = "roomsPositionName", .strVal = "Elsewhere"}};
    KoruAB::instance()->optimize.Init(others);
    EXPECT_EQ(MultiplayerRooms::Active().rooms[0].fee, builtIn) << "there are none for this player";
    KoruAB::instance()->optimize.Init({});
    EXPECT_EQ(ask("no rooms"), builtIn);
    rooms.rooms[0]->gameRules = 999;
    EXPECT_EQ(ask(ProtoIO::SerializeToByte64(rooms)), builtIn);
}

} // namespace

#include "base/Random.h"
#include "duel/LocalService.h"
#include "multiplayer/realtime/MatchServer.h"
#include "multiplayer/realtime/NatsService.h"
#include "multiplayer/realtime/RealtimeClient.h"

#include "engine/TestGame.h"

#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <malloc.h>
#include <thread>

namespace {

using State = RealtimeClient::State;

// Searches like the lobby does, plays for a while, and leaves.
class Visitor {
public:
    Visitor(const std::string& url, int skill)
        : client(std::make_unique<NatsService>(NatsService::Settings{.url = url})), skill(skill) {
        client.Connect("pool");
    }

    RealtimeClient client;
    int matches = 0;
    float longestWait = 0;

    void Step() {
        const float now = GameClock::Current().RealTime();
        if (client.CurrentState() == State::Disconnected) client.Connect("pool");
        if (client.CurrentState() == State::ConnectedToMaster) {
            if (searchingSince < 0) searchingSince = now;
            const int distance = 50 + 100 * (tries % 10);
            if (tries++ % 6 < 5)
                client.JoinRandom("Rookie", skill - distance, skill + distance);
            else
                client.Create({}, {.lobby = "Rookie", .skill = skill});
            waitUntil = now + 2 + 2 * Chance::Stamps().Value();
        } else if (client.CurrentState() == State::Joined) {
            if (client.IsAnybodyActive() && !isPlaying) {
                isPlaying = true;
                matches++;
                longestWait = std::max(longestWait, now - searchingSince);
                waitUntil = now + 1;
            }
            if (now < waitUntil) return;
            client.Leave();
            if (isPlaying) searchingSince = now;
            isPlaying = false;
        }
    }

private:
    const int skill;
    int tries = 0;
    bool isPlaying = false;
    float searchingSince = -1, waitUntil = 0;
};

class Service : public testing::Test {
protected:
    TestFolder folder;
    LocalService service{folder.path};
    Application application{{Application::ShippedAssets(), folder.path}};

    void SetUp() override { ASSERT_FALSE(service.url.empty()) << "is nats-server installed?"; }
    template<class Done> bool Until(float seconds, Done done) {
        for (const float end = application.clock.RealTime() + seconds; application.clock.RealTime() < end;) {
            application.Frame();
            if (done()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        return false;
    }
};

TEST_F(Service, OfTwoWhoWriteAtOnceOneIsOutdated) {
    using Result = RealtimeService::Result;
    NatsService first({.url = service.url}), second({.url = service.url});
    first.Connect({}, 0), second.Connect({}, 0);
    const auto step = [&] { first.Dispatch(), second.Dispatch(); };
    ASSERT_TRUE(Until(10, [&] {
        return first.CurrentState() == RealtimeService::State::Connected &&
               second.CurrentState() == RealtimeService::State::Connected;
    }));
    std::vector<Result> results;
    std::vector<RealtimeService::Entry> found;
    uint64_t revision = 0;
    first.Write("room.a", {1}, 0, [&](Result result, uint64_t newRevision) {
        results.push_back(result);
        revision = newRevision;
    });
    ASSERT_TRUE(Until(5, [&] { return step(), results.size() == 1; }));
    for (NatsService* one : {&first, &second})
        one->Write("room.a", {2}, revision, [&](Result result, uint64_t) { results.push_back(result); });
    ASSERT_TRUE(Until(5, [&] { return step(), results.size() == 3; }));
    EXPECT_EQ(std::ranges::count(results, Result::Done), 2);
    EXPECT_EQ(std::ranges::count(results, Result::Outdated), 1);
    first.Find("room.>", [&](Result, std::vector<RealtimeService::Entry> entries) { found = entries; });
    ASSERT_TRUE(Until(5, [&] { return step(), !found.empty(); }));
    EXPECT_EQ(found.front().value, Bytes{2});
    bool isAnswered = false;
    second.Remove("room.a");
    second.Find("room.a", [&](Result result, std::vector<RealtimeService::Entry> entries) {
        EXPECT_EQ(result, Result::Done);
        EXPECT_TRUE(entries.empty());
        isAnswered = true;
    });
    EXPECT_TRUE(Until(5, [&] { return step(), isAnswered; }));
}

// Others open and close rooms all the time. A search that then got no answer was taken for a dead line.
TEST_F(Service, ASearchIsAnsweredWhileOthersComeAndGo) {
    NatsService host({.url = service.url}), seeker({.url = service.url});
    host.Connect({}, 0), seeker.Connect({}, 0);
    int searches = 0, rooms = 0;
    bool isAsked = false;
    EXPECT_TRUE(Until(120, [&] {
        host.Dispatch(), seeker.Dispatch();
        for (int i = 0; i < 5; i++, rooms++) {
            const std::string key = "open." + std::to_string(rooms);
            host.Write(key, {1}, 0, [](auto...) {});
            host.Remove(key);
        }
        if (std::exchange(isAsked, true)) return searches >= 300;
        seeker.Find("open.>", [&](RealtimeService::Result result, auto) {
            EXPECT_EQ(result, RealtimeService::Result::Done);
            searches++;
            isAsked = false;
        });
        return false;
    })) << searches;
}

// The library may be in the middle of a word when its listener goes.
TEST_F(Service, ALineEndsWellWhileWordsCome) {
    mallopt(M_PERTURB, 0xA5); // or what was freed may still look sound
    NatsService player({.url = service.url}), talker({.url = service.url});
    talker.Connect({}, 0);
    for (int visit = 0; visit < 200; visit++) {
        bool isSpokenTo = false;
        player.Connect({}, 0);
        player.Listen("player.a", [&](const Bytes&) { isSpokenTo = true; });
        ASSERT_TRUE(Until(10, [&] {
            for (int word = 0; word < 1000; word++)
                talker.Send("player.a", {1}, false);
            player.Dispatch();
            return isSpokenTo;
        }));
        player.Disconnect();
    }
    mallopt(M_PERTURB, 0);
}

// A server elsewhere has a certificate, and asks for name and password.
TEST_F(Service, OnlyTheRightServerHearsThePassword) {
    const std::string certificate = folder.path / "certificate.pem", key = folder.path / "key.pem";
    const std::string command =
        "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -keyout '" + key +
        "' -out '" + certificate +
        "' -days 3650 -subj /CN=127.0.0.1 -addext subjectAltName=IP:127.0.0.1 2> /dev/null";
    if (std::system(command.c_str()) != 0) GTEST_SKIP() << "needs the program openssl";
    const LocalService safe(folder.path / "safe", {"--tls", "--tlscert", certificate, "--tlskey", key,
                                                   "--user", "pool", "--pass", "secret"});
    ASSERT_TRUE(safe.url.starts_with("tls://")) << safe.url;
    const auto connects = [&](const NatsService::Settings& settings) {
        NatsService service(settings);
        service.Connect({}, 0);
        Until(10, [&] {
            service.Dispatch();
            return service.CurrentState() != RealtimeService::State::Connecting;
        });
        return service.CurrentState() == RealtimeService::State::Connected;
    };
    std::ifstream file(certificate);
    const std::string trusted{std::istreambuf_iterator<char>(file), {}};
    EXPECT_TRUE(connects({.url = safe.url, .user = "pool", .password = "secret", .authorities = trusted}));
    EXPECT_FALSE(connects({.url = safe.url, .user = "pool", .password = "guess", .authorities = trusted}));
    EXPECT_FALSE(connects({.url = safe.url, .user = "pool", .password = "secret"}))
        << "nobody vouches for it";
}

// With the permissions that tools/realtime starts it with.
TEST_F(Service, WhoeverPlaysCanPlayAndDoNothingElse) {
    setenv("MATCH_SERVER_PASSWORD", "secret", 1);
    const LocalService guarded(folder.path / "guarded", {"-c", REALTIME_CONFIGURATION});
    ASSERT_FALSE(guarded.url.empty());
    NatsService server({.url = guarded.url, .user = "match_server", .password = "secret"}),
        thief({.url = guarded.url});
    const auto isConnected = [&](NatsService& service) {
        service.Connect({}, 0);
        return Until(10, [&] { return service.CurrentState() == RealtimeService::State::Connected; });
    };
    ASSERT_TRUE(isConnected(server)); // which makes the place of all entries
    ASSERT_TRUE(isConnected(thief));
    int heardByServer = 0, heardByThief = 0;
    server.Listen("match.pool", [&](const Bytes&) { heardByServer++; });
    thief.Listen("match.*", [&](const Bytes&) { heardByThief++; });
    thief.Send("$JS.API.STREAM.DELETE.KV_pool", {}, false);
    {
        Visitor ann(guarded.url, 1000), ben(guarded.url, 1000);
        EXPECT_TRUE(Until(40, [&] {
            ann.Step(), ben.Step();
            return ann.matches > 0 && ben.matches > 0;
        }));
    }
    NatsService asking({.url = guarded.url});
    ASSERT_TRUE(isConnected(asking));
    asking.Send("match.pool", {1}, false);
    EXPECT_TRUE(Until(5, [&] { return server.Dispatch(), thief.Dispatch(), heardByServer > 0; }));
    EXPECT_EQ(heardByThief, 0);
    std::ifstream file(folder.path / "guarded" / "log");
    const std::string log{std::istreambuf_iterator<char>(file), {}};
    size_t refused = 0;
    for (size_t at = log.find("Violation"); at != std::string::npos; at = log.find("Violation", at + 1))
        refused++;
    EXPECT_EQ(refused, 2u) << log;
}

// The match server answers to the address that it is told, and may do more than whoever tells it.
TEST_F(Service, AnAddressIsNoOrderToTheMatchServer) {
    setenv("MATCH_SERVER_PASSWORD", "secret", 1);
    const LocalService guarded(folder.path / "guarded", {"-c", REALTIME_CONFIGURATION});
    NatsService player({.url = guarded.url});
    const auto connect = [&] {
        player.Connect({}, 0);
        Until(10, [&] { return player.CurrentState() != RealtimeService::State::Connecting; });
        return player.CurrentState() == RealtimeService::State::Connected;
    };
    EXPECT_FALSE(connect()) << "there is no place for entries yet";
    MatchServer server(std::make_unique<NatsService>(NatsService::Settings{
                           .url = guarded.url, .user = "match_server", .password = "secret"}),
                       "pool");
    ASSERT_TRUE(Until(10, [&] { return server.Step(), server.IsConnected(); }));
    server.Step();
    ASSERT_TRUE(connect());
    bool isAnswered = false;
    player.Listen("player.last", [&](const Bytes&) { isAnswered = true; });
    const std::string order = "$JS.API.STREAM.DELETE.KV_pool",
                      twoLines = " 0\r\n\r\nPUB " + order + " 0\r\n\r\nPUB b";
    for (const std::string& address : {order, "a" + twoLines, "player.a" + twoLines, order + " ",
                                       std::string("player.first"), std::string("player.last")}) {
        ByteWriter question;
        question.Text(address);
        question.Block(PlayerKeys().PublicKey());
        question.Text("Rookie");
        question.Int(0);
        player.Send(MatchServerAddress("pool"), question.bytes, false);
    }
    EXPECT_TRUE(Until(10, [&] { return server.Step(), player.Dispatch(), isAnswered; }));
    EXPECT_EQ(server.pairsMade, 1);
    EXPECT_TRUE(connect()) << "somebody has deleted the place of all entries";
}

TEST_F(Service, NobodyWaitsForEverAndNoRoomIsLeft) {
    const char* many = std::getenv("MANY_PLAYERS");
    const int count = many ? std::atoi(many) : 12;
    std::vector<std::unique_ptr<Visitor>> visitors;
    for (int i = 0; i < count; i++)
        visitors.push_back(std::make_unique<Visitor>(service.url, 1000 + 37 * i % 400));
    int matches = 0;
    EXPECT_TRUE(Until(many ? 120 : 40, [&] {
        matches = 0;
        for (const auto& visitor : visitors) {
            visitor->Step();
            matches += visitor->matches;
        }
        return std::ranges::all_of(visitors, [](const auto& visitor) { return visitor->matches >= 2; });
    }));
    float longest = 0;
    for (const auto& visitor : visitors)
        longest = std::max(longest, visitor->longestWait);
    std::printf("%d players, %d matches, longest wait %.1f s\n", count, matches / 2, longest);
    visitors.clear();

    NatsService onlooker({.url = service.url});
    onlooker.Connect({}, 0);
    size_t open = 1;
    EXPECT_TRUE(Until(10,
                      [&] {
                          onlooker.Dispatch();
                          onlooker.Find("open.>", [&](auto, const auto& entries) { open = entries.size(); });
                          return open == 0;
                      }))
        << open << " rooms are still listed";
}

} // namespace

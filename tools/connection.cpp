// Watches a connection to the realtime service: who comes into a room, who drops out, and how soon a lost
// line is noticed and found again. Start it twice, pull a plug, and read.

#include "CommandLine.h"
#include "OwnFolder.h"
#include "engine/core/Application.h"
#include "engine/core/Scene.h"
#include "foundation/core/ConfigBase.h"
#include "multiplayer/ConnectionSteps.h"
#include "multiplayer/DisconnectHandler.h"
#include "multiplayer/realtime/NatsService.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <thread>

namespace {

constexpr const char* help =
    "connection [--room NAME] [--match SKILL] [--seconds N]\n"
    "Joins a room of the service that POOL_REALTIME names and tells what happens there, or asks the "
    "match server\nfor an opponent of that skill. Ends after N seconds, or with Ctrl+C.\n";

// The signal handler may do little more than write a variable of this type; the main loop looks at
// it on each pass.
volatile std::sig_atomic_t isEnding = 0;
// Set before main runs, so --seconds also counts the time that starting up takes.
const auto start = std::chrono::steady_clock::now();

double Elapsed() { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(); }

// Flushes after each line, so that news appears at once even when the output goes into a pipe or a
// file.
void Tell(const std::string& news) {
    std::printf("%8.1f  %s\n", Elapsed(), news.c_str());
    std::fflush(stdout);
}

// Plays the match's part for the handler that watches the line.
class Watcher : public DisconnectHandlerDelegate, public KoruNetworkDeserializer {
public:
    // Used without a check, so main sets it before it hands the watcher to Init or PollMessage.
    DisconnectHandlerWithPing* handler = nullptr;

    // There is no match here, so the handler is told that one is always running.
    bool isGameRunning() const override { return true; }
    void OnDisconnect() override {
        Tell(!handler->localState.exited ? "the other one is away" : "our own line is down");
    }
    void OnReconnect() override { Tell("both are here"); }
    void UpdateWaitingTime() override {}
    // Only the type of a message matters: a ping tells of our own line, an MAimPosLook of the
    // other player. The number sent along is not read.
    void Deserialize(int type, KoruNetwork&) override {
        if (type == static_cast<int>(KoruNetworkMessageType::MPing)) handler->OnReceievedPingFromSelf();
        if (type == static_cast<int>(KoruNetworkMessageType::MAimPosLook))
            handler->OnReceievedMessageFromOpponent();
    }
};

// Runs as a coroutine beyond the call, so it keeps its own copy of the room's name. main learns of
// success through hasJoined, which must live as long as the routine runs.
Routine Join(KoruNetworkRelay& network, std::string room, bool& hasJoined) {
    while (!hasJoined) {
        bool isConnected = false;
        co_await ConnectionSteps::ConnectToRelay(network, nullptr, isConnected);
        Tell(isConnected ? "connected" : "nobody answers");
        // When nobody answers, it waits a second and tries again, for as long as the tool runs.
        if (!isConnected) {
            co_await RealSeconds(1);
            continue;
        }
        network.JoinOrCreateRoom(room, {.playerTTL = 60'000});
        // The client leaves the Joining state whether it was let in or refused; IsInRoom then
        // tells which. After a refusal the loop begins again with connecting.
        const Until isDecided{
            [&] { return network.client.CurrentState() != RealtimeClient::State::Joining; }};
        co_await isDecided;
        hasJoined = network.IsInRoom();
        Tell(hasJoined ? "in the room " + room : "the room is full");
    }
}

// Tries to connect only once, and then asks until the service names a room. It doesn't enter that
// room and never sets hasJoined, so the watching in main doesn't start in this mode.
Routine AskForMatch(KoruNetworkRelay& network, int skill) {
    bool isConnected = false;
    co_await ConnectionSteps::ConnectToRelay(network, nullptr, isConnected);
    Tell(isConnected ? "connected, looking for an opponent" : "nobody answers");
    std::string room;
    while (isConnected && room.empty())
        co_await ConnectionSteps::JoinServerFilter(network, "Test", skill, room);
    if (!room.empty()) Tell("the match server says: " + room);
}

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, help)) return 0;
    std::string room = "ConnectionTestingRoom";
    // Below zero means that no match was asked for; 0 is a skill like others.
    int skill = -1;
    // About thirty years, so without --seconds only a signal ends the loop.
    double seconds = 1e9;
    // Options come in pairs of name and value. With "--room A --seconds" count is 4, so at i = 3
    // the value is missing and the help is shown.
    for (int i = 1; i < count; i += 2) {
        if (i + 1 == count) return std::fputs(help, stderr), 2;
        const std::string option = words[i];
        if (option == "--room")
            room = words[i + 1];
        else if (option == "--match")
            skill = std::atoi(words[i + 1]);
        else if (option == "--seconds")
            seconds = std::atof(words[i + 1]);
        else
            return std::fputs(help, stderr), 2;
    }
    const OwnFolder storage("connection");
    Application application({Application::ShippedAssets(), storage.path});
    if (ConfigBase::instance()->GetRealtimeUrl().empty()) return std::fputs(help, stderr), 2;
    // The handler only raises the flag. The loop then ends by itself, so the server is still
    // stopped and the folder removed.
    for (const int signal : {SIGINT, SIGTERM})
        std::signal(signal, [](int) { isEnding = 1; });
    KoruNetworkRelay& network = KoruNetworkRelay::Current();
    Watcher watcher;
    auto& handler = application.scene.Make("Watcher").Add<DisconnectHandlerWithPing>();
    watcher.handler = &handler;
    bool hasJoined = false, isWatching = false;
    handler.Start(skill >= 0 ? AskForMatch(network, skill) : Join(network, room, hasJoined));
    float saidAt = 0;
    while (!isEnding && Elapsed() < seconds) {
        application.Frame();
        // Watching begins once, when the first other player is there, and goes on after that
        // player leaves; noticing this is what the tool is for.
        if (hasJoined && !isWatching && network.ConnectedPlayers() > 0) {
            Tell("somebody came");
            handler.Init(watcher, network, room, nullptr);
            isWatching = true;
        }
        if (isWatching) {
            // Takes in all waiting messages before the handler updates, so that it doesn't judge
            // the line by old news.
            while (network.HasData())
                network.PollMessage(watcher);
            handler.HandlerUpdate();
            // About once a second this gives the other side a sign of life: its own Watcher takes
            // MAimPosLook as a message from the opponent.
            if (application.clock.RealTime() - saidAt > 1) {
                saidAt = application.clock.RealTime();
                network.Send(KoruNetworkMessageType::MAimPosLook, !KoruNetwork::reliable, 1);
            }
        }
        // Holds the loop to about 60 passes a second at most and leaves the processor free in
        // between.
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
    }
    network.StopServer();
    return 0;
}

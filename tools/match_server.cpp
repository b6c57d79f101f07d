// The program that pairs players who ask for an opponent. One is enough for a service; it keeps nothing.

#include "CommandLine.h"
#include "engine/core/GameClock.h"
#include "foundation/core/ConfigBase.h"
#include "multiplayer/realtime/MatchServer.h"
#include "multiplayer/realtime/NatsService.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <thread>

namespace {

volatile std::sig_atomic_t isAskedToEnd = 0;

constexpr const char* help =
    "match_server URL APP\nThe APP is the game's matchServerApp. Where the service has "
    "accounts, the password is in MATCH_SERVER_PASSWORD.\n";

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, help)) return 0;
    if (count != 3) return std::fputs(help, stderr), 2;
    // Not a word of the command: those are seen by all users of the machine.
    const char* password = std::getenv("MATCH_SERVER_PASSWORD");
    const NatsService::Settings settings{
        .url = words[1], .user = password ? "match_server" : "", .password = password ? password : ""};
    for (const int signal : {SIGINT, SIGTERM})
        std::signal(signal, [](int) { isAskedToEnd = 1; });
    GameClock clock(MachineTime());
    MatchServer server(std::make_unique<NatsService>(settings), words[2]);
    for (int pairs = 0; !isAskedToEnd; std::this_thread::sleep_for(std::chrono::milliseconds(50))) {
        clock.BeginFrame();
        server.Step();
        if (pairs == server.pairsMade) continue;
        pairs = server.pairsMade;
        std::printf("%d pairs, %zu wait\n", pairs, server.Waiting());
        std::fflush(stdout);
    }
    return 0;
}

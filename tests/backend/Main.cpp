#include "backend/TestBackend.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>

// A server to play against by hand, or for a tool that starts it.
int main(int count, char** words) {
    std::map<std::string, std::string> options = {{"--port", "8080"}, {"--file", "test_backend.sqlite"},
                                                  {"--delay", "0"},   {"--damage", "0"},
                                                  {"--cut", "0"},     {"--week", "604800"}};
    for (int i = 1; i < count; i += 2) {
        if (i + 1 == count || !options.contains(words[i])) {
            std::puts("test_backend [--port 8080] [--file test_backend.sqlite] [--delay milliseconds]\n"
                      "             [--damage percent] [--cut percent] [--week seconds]\n\n"
                      "Answers the game on this machine and remembers everything in the file. Some answers "
                      "can come\n"
                      "late, damaged or cut off; competitions last a week. Then: "
                      "POOL_SERVER=http://127.0.0.1:8080/ ./play");
            return std::string(words[i]) == "--help" ? 0 : 1;
        }
        options[words[i]] = words[i + 1];
    }
    const auto number = [&](const char* name) { return std::atoi(options[name].c_str()); };

    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    sigprocmask(SIG_BLOCK, &ends, nullptr); // before the server's threads begin
    TestBackend server(options["--file"], number("--port"));
    server.delayMilliseconds = number("--delay");
    server.damaged = number("--damage");
    server.cut = number("--cut");
    server.competitionSeconds = std::max(1, number("--week"));
    server.AddSamples();
    std::printf("%s\n", server.Address().c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
}

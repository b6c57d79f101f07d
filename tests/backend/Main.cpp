/*
 * Starts the test server from the command line and keeps it running until SIGINT or SIGTERM.
 * Options begin with defaults, which main overwrites in pairs of name and value before Serve
 * checks the numbers and sets up the server. Errors on the way are thrown and end in main as one
 * line on stderr and exit code 1.
 */
#include "backend/TestBackend.h"
#include "engine/text/Numbers.h"

#include <csignal>
#include <cstdio>
#include <exception>
#include <map>
#include <string>

namespace {

// Runs until somebody ends it.
int Serve(std::map<std::string, std::string>& options) {
    // Text that is no number and a number out of range end alike: "--damage 101" throws "--damage
    // takes a number from 0 to 100".
    const auto number = [&](const char* name, int least, int most) {
        const auto read = Text::ToInt(options[name]);
        if (read && *read >= least && *read <= most) return *read;
        throw std::runtime_error(std::string(name) + " takes a number from " + std::to_string(least) +
                                 " to " + std::to_string(most));
    };
    const int port = number("--port", 0, 65535), delay = number("--delay", 0, 3'600'000),
              damaged = number("--damage", 0, 100), cut = number("--cut", 0, 100),
              week = number("--week", 1, 604'800);

    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    // New threads inherit the mask. A thread started earlier could take the signal and end the
    // process at once, instead of leaving it to sigwait below.
    sigprocmask(SIG_BLOCK, &ends, nullptr); // before the server's threads begin
    TestBackend server(options["--file"], port);
    server.delayMilliseconds = delay;
    server.damaged = damaged;
    server.cut = cut;
    server.competitionSeconds = week;
    server.AddSamples();
    std::printf("%s\n", server.Address().c_str());
    // Into a pipe, stdout is held back until its buffer is full. A tool waiting for the address
    // would get nothing, as this process now just waits.
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
}

} // namespace

// A server to play against by hand, or for a tool that starts it.
int main(int count, char** words) {
    std::map<std::string, std::string> options = {{"--port", "8080"}, {"--file", "test_backend.sqlite"},
                                                  {"--delay", "0"},   {"--damage", "0"},
                                                  {"--cut", "0"},     {"--week", "604800"}};
    for (int i = 1; i < count; i += 2) {
        // Names and values come in pairs, so a name at the very end lacks its value. "--help" is
        // no key of the map and therefore lands here too, but with exit code 0.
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
    try {
        return Serve(options);
    } catch (const std::exception& error) { // no such folder, or the port is taken
        std::fprintf(stderr, "test_backend: %s\n", error.what());
        return 1;
    }
}

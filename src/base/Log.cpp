#include "base/Log.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>

namespace Log {
namespace {

std::mutex gate; // the record writer logs from its own thread
Capture* capture = nullptr;

void Write(std::string_view level, std::string_view text) {
    const std::scoped_lock lock(gate);
    if (capture) {
        capture->lines.append(level).append(": ").append(text).append("\n");
        return;
    }
    static const bool isQuiet = std::getenv("POOL_QUIET"); // ./play: players read only what goes wrong
    if (isQuiet && level == "info") return;
    // Not where tools print what other programs read.
    std::fprintf(stderr, "%.*s: %.*s\n", static_cast<int>(level.size()), level.data(),
                 static_cast<int>(text.size()), text.data());
}

} // namespace

void Info(std::string_view text) { Write("info", text); }
void Warning(std::string_view text) { Write("warning", text); }
void Error(std::string_view text) { Write("error", text); }

Capture::Capture() {
    const std::scoped_lock lock(gate);
    previous = capture;
    capture = this;
}

Capture::~Capture() {
    const std::scoped_lock lock(gate);
    capture = previous;
}

} // namespace Log

#include "base/Log.h"

#include <cstdio>
#include <mutex>

namespace Log {
namespace {

std::mutex gate; // the record writer logs from its own thread
Capture* capture = nullptr;

void Write(std::string_view level, std::string_view text, std::FILE* out) {
    const std::scoped_lock lock(gate);
    if (capture) {
        capture->lines.append(level).append(": ").append(text).append("\n");
        return;
    }
    std::fprintf(out, "%.*s: %.*s\n", static_cast<int>(level.size()), level.data(),
                 static_cast<int>(text.size()), text.data());
}

} // namespace

void Info(std::string_view text) { Write("info", text, stdout); }
void Warning(std::string_view text) { Write("warning", text, stderr); }
void Error(std::string_view text) { Write("error", text, stderr); }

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

#pragma once

#include <string>
#include <string_view>

// One line each, exact text. Secrets and queries of addresses never go here.
namespace Log {
void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

// Everything written while it lives also goes into `lines`, as "info: ...", "warning: ..." or "error: ...".
// Tests read the log through it.
class Capture {
public:
    Capture();
    ~Capture();
    Capture(const Capture&) = delete;
    Capture& operator=(const Capture&) = delete;

    std::string lines;
    bool Contains(std::string_view text) const { return lines.find(text) != std::string::npos; }

private:
    Capture* previous;
};
} // namespace Log

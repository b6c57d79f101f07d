#include "multiplayer/ReadableId.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <optional>

namespace {

constexpr int64_t pidMask = 0x9'E377'9B1D;     // 36 bits
constexpr int digitShift = 3, digitCount = 10; // the way back shifts by the rest

std::optional<int64_t> ParsePid(std::string_view text) {
    int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

void ShiftDigits(std::string& text, int by) {
    for (char& c : text)
        if (c >= '0') c = static_cast<char>('0' + (c - '0' + by) % digitCount);
}

} // namespace

std::string ReadableId::Encode(std::string_view pid) {
    std::string text(pid);
    if (const auto number = ParsePid(pid)) {
        text = std::to_string(*number ^ pidMask);
        if (text.size() < pid.size()) text.insert(0, pid.size() - text.size(), '0');
        text.insert(0, 1, 'o');
    }
    ShiftDigits(text, digitShift);
    return text;
}

std::string ReadableId::Decode(std::string_view text) {
    std::string digits(text.substr(std::min<size_t>(1, text.size())));
    ShiftDigits(digits, digitCount - digitShift);
    const auto number = ParsePid(digits);
    return number ? std::to_string(*number ^ pidMask) : "ERROR";
}

std::string ReadableId::ForPlayer(std::string_view pid) { return "Player-" + Encode(pid); }

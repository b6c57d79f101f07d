#include "base/Base64.h"

#include <array>

namespace {

constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr std::array<int8_t, 256> values = [] {
    std::array<int8_t, 256> table{};
    table.fill(-1);
    for (size_t i = 0; i < alphabet.size(); i++)
        table[static_cast<uint8_t>(alphabet[i])] = static_cast<int8_t>(i);
    return table;
}();

} // namespace

std::string ToBase64(std::span<const uint8_t> bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        const size_t count = std::min<size_t>(3, bytes.size() - i);
        uint32_t group = 0;
        for (size_t k = 0; k < 3; k++)
            group = group << 8 | (k < count ? bytes[i + k] : 0);
        for (size_t k = 0; k < 4; k++)
            text += k <= count ? alphabet[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    int digits = 0, padding = 0;
    for (const char c : text) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
        if (c == '=') {
            padding++;
            continue;
        }
        const int value = values[static_cast<uint8_t>(c)];
        if (value < 0 || padding > 0) return std::nullopt;
        group = group << 6 | static_cast<uint32_t>(value);
        if (++digits % 4 == 0)
            for (const int shift : {16, 8, 0})
                bytes.push_back(static_cast<uint8_t>(group >> shift));
    }
    const int rest = digits % 4; // 0, 2 or 3 digits may stand before the padding
    if (rest == 1 || padding != (4 - rest) % 4) return std::nullopt;
    if (rest >= 2) bytes.push_back(static_cast<uint8_t>(group >> (rest == 2 ? 4 : 10)));
    if (rest == 3) bytes.push_back(static_cast<uint8_t>(group >> 2));
    return bytes;
}

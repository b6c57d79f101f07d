/*
 * Encodes text for a JavaScript string literal and decodes it again. Encoding goes byte by byte
 * and leaves multi-byte UTF-8 characters as they are; decoding uses the same table backwards and
 * turns codes into characters. Wrong escapes raise no error: they stay as text.
 */
#include "engine/text/Utf8.h"
#include "foundation/core/KoruFormat.h"

#include <charconv>
#include <optional>

namespace {

struct Escape {
    char plain, letter;
};
constexpr Escape escapes[] = {{'\b', 'b'}, {'\t', 't'}, {'\n', 'n'}, {'\f', 'f'},
                              {'\r', 'r'}, {'"', '"'},  {'\\', '\\'}};

std::string CodeEscape(char c) {
    constexpr std::string_view digits = "0123456789abcdef";
    return std::string("\\u00") + digits[static_cast<size_t>(c >> 4)] + digits[static_cast<size_t>(c & 15)];
}

std::string Escaped(char c) {
    for (const Escape escape : escapes)
        if (escape.plain == c) return {'\\', escape.letter};
    // Bytes of multi-byte characters are negative where char is signed; without the test for c >=
    // 0 they would count as control characters.
    const bool needsCode = (c >= 0 && c < ' ') || c == '\'' || c == '<' || c == '>';
    return needsCode ? CodeEscape(c) : std::string(1, c);
}

std::optional<char32_t> CodeUnit(std::string_view digits) {
    unsigned value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    // from_chars stops at the first character that is no digit, so "12G4" would pass as 0x12
    // without the check of end.
    if (error != std::errc() || end != digits.data() + digits.size()) return std::nullopt;
    return static_cast<char32_t>(value);
}

bool IsLeading(char32_t unit) { return unit >= 0xD800 && unit < 0xDC00; }
bool IsTrailing(char32_t unit) { return unit >= 0xDC00 && unit < 0xE000; }

// Reads "\uXXXX", or two of them that make one character. None when the digits are wrong.
std::optional<char32_t> ReadCode(std::string_view text, size_t& place) {
    // The caller has checked that six characters are left. On failure place has not moved, so the
    // caller can still copy the backslash and the letter.
    const auto first = CodeUnit(text.substr(place + 2, 4));
    if (!first) return std::nullopt;
    place += 6;
    if (!IsLeading(*first) || text.substr(place, 2) != "\\u" || place + 6 > text.size()) return first;
    const auto second = CodeUnit(text.substr(place + 2, 4));
    // A leading half without its partner is returned alone, and the second code is read again by
    // itself.
    if (!second || !IsTrailing(*second)) return first;
    place += 6;
    return 0x10000 + ((*first - 0xD800) << 10) + (*second - 0xDC00);
}

bool HasEscape(std::string_view text) {
    constexpr std::string_view letters = "\\\"bfnrtu";
    for (size_t i = 0; i + 1 < text.size(); i++)
        if (text[i] == '\\' && letters.find(text[i + 1]) != letters.npos) return true;
    return false;
}

} // namespace

std::string KoruFormat::JavaScriptStringEncode(std::string_view text, bool addDoubleQuotes) {
    std::string encoded;
    for (const char c : text)
        encoded += Escaped(c);
    return addDoubleQuotes ? '"' + encoded + '"' : encoded;
}

std::string KoruFormat::JavaScriptStringDecode(std::string_view text) {
    if (!HasEscape(text)) return std::string(text);
    std::string decoded;
    for (size_t place = 0; place < text.size();) {
        if (text[place] != '\\') {
            decoded += text[place++];
            continue;
        }
        if (place + 1 == text.size()) break; // a lone backslash at the end is dropped
        const char letter = text[place + 1];
        if (letter == 'u') {
            if (place + 6 > text.size()) break; // and so is half a code
            if (const auto code = ReadCode(text, place)) {
                Text::Append(decoded, *code);
                continue;
            }
        }
        const Escape* escape = std::begin(escapes);
        while (escape != std::end(escapes) && escape->letter != letter)
            escape++;
        // An unknown escape keeps its backslash: \q stays \q.
        if (escape != std::end(escapes))
            decoded += escape->plain;
        else
            decoded.append({'\\', letter});
        place += 2;
    }
    return decoded;
}

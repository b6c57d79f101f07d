#include "engine/text/Casing.h"

#include "engine/text/Utf8.h"

#include <unicode/bytestream.h>
#include <unicode/casemap.h>
#include <unicode/uchar.h>

#include <algorithm>

namespace Text {
namespace {

constexpr const char* english = "en-US";

using Map = void (*)(const char* locale, uint32_t options, icu::StringPiece text, icu::ByteSink& result,
                     icu::Edits* edits, UErrorCode& error);

std::string Mapped(std::string_view text, Map map) {
    std::string result;
    icu::StringByteSink<std::string> sink(&result, static_cast<int32_t>(text.size()));
    UErrorCode error = U_ZERO_ERROR;
    map(english, 0, icu::StringPiece(text.data(), static_cast<int32_t>(text.size())), sink, nullptr, error);
    return U_SUCCESS(error) ? result : std::string(text);
}

bool IsInWord(char32_t c) {
    return u_isalnum(static_cast<UChar32>(c)) || u_charType(static_cast<UChar32>(c)) == U_NON_SPACING_MARK ||
           c == '\'' || c == U'\u2019';
}

bool IsInCapitals(std::string_view word) {
    for (size_t place = 0; place < word.size();)
        if (u_islower(static_cast<UChar32>(Next(word, place)))) return false;
    return true;
}

std::string TitleWord(std::string_view word) {
    if (IsInCapitals(word)) return std::string(word);
    size_t behindFirst = 0;
    Next(word, behindFirst);
    return Upper(word.substr(0, behindFirst)) + Lower(word.substr(behindFirst));
}

} // namespace

std::string Upper(std::string_view text) { return Mapped(text, &icu::CaseMap::utf8ToUpper); }
std::string Lower(std::string_view text) { return Mapped(text, &icu::CaseMap::utf8ToLower); }

std::string Title(std::string_view text) {
    std::string result;
    size_t wordStart = 0;
    for (size_t place = 0; place < text.size();) {
        const size_t start = place;
        if (IsInWord(Next(text, place))) continue;
        result += TitleWord(text.substr(wordStart, start - wordStart));
        result += text.substr(start, place - start);
        wordStart = place;
    }
    return result + TitleWord(text.substr(wordStart));
}

std::string Sentence(std::string_view text) {
    if (text.empty()) return {};
    size_t behindFirst = 0;
    Next(text, behindFirst);
    return Upper(text.substr(0, behindFirst)).append(text.substr(behindFirst));
}

std::string_view Trimmed(std::string_view text, std::string_view blanks) {
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    return text.substr(0, text.find_last_not_of(blanks) + 1);
}

} // namespace Text

/*
 * Decodes and encodes UTF-8 with ICU's macros; Length counts with Next, so broken bytes count just
 * as a walk through the text meets them.
 */
#include "engine/text/Utf8.h"

#include <unicode/utf8.h>

namespace Text {

char32_t Next(std::string_view text, size_t& place) {
    UChar32 character;
    U8_NEXT_OR_FFFD(text.data(), place, text.size(), character);
    return static_cast<char32_t>(character);
}

void Append(std::string& text, char32_t character) {
    char bytes[U8_MAX_LENGTH];
    size_t length = 0;
    UBool failed = false;
    U8_APPEND(bytes, length, U8_MAX_LENGTH, static_cast<UChar32>(character), failed);
    // Surrogates and values above 0x10FFFF have no UTF-8 form; U+FFFD is appended for them.
    text.append(failed ? "\xEF\xBF\xBD" : std::string_view(bytes, length));
}

size_t Length(std::string_view text) {
    size_t count = 0;
    for (size_t place = 0; place < text.size(); count++)
        Next(text, place);
    return count;
}

} // namespace Text

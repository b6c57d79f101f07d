#include "multiplayer/ForeignText.h"

#include "engine/text/Utf8.h"

std::string ForeignText(std::string_view text, size_t longest) {
    constexpr char32_t nothing = 0x2060; // joins words; it breaks the mark that a bracket would begin
    std::string shown;
    size_t length = 0;
    for (size_t place = 0; place < text.size() && length < longest; length++) {
        const char32_t character = Text::Next(text, place);
        const bool isControl = character < ' ' || (character >= 0x7F && character < 0xA0) ||
                               (character >= 0x2028 && character <= 0x202E) ||
                               (character >= 0x2066 && character <= 0x2069);
        Text::Append(shown, isControl ? U' ' : character);
        if (character == '[' || character == '(') Text::Append(shown, nothing);
    }
    return shown;
}

std::string ForeignPictureUrl(const std::string& url) {
    const bool isWeb = url.starts_with("https://") || url.starts_with("http://");
    return isWeb && url.size() <= 512 ? url : "";
}

#include "engine/widgets/MarkedText.h"

#include "engine/text/Utf8.h"
#include "engine/widgets/TextColors.h"

#include <algorithm>

namespace {

bool BeginsWith(std::string_view text, std::string_view lowerCode) {
    return text.size() >= lowerCode.size() &&
           std::ranges::equal(text.substr(0, lowerCode.size()), lowerCode, {}, [](char c) {
               return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
           });
}

} // namespace

MarkedText MarkedText::Read(std::string_view text, const std::vector<std::string>& codes) {
    MarkedText marked;
    std::vector<uint8_t> open{0}; // colours begun and not ended
    for (size_t place = 0; place < text.size();) {
        const std::string_view rest = text.substr(place);
        if (rest.starts_with("[-]")) {
            if (open.size() > 1) open.pop_back();
            place += 3;
            continue;
        }
        if (rest.size() >= 8 && rest[0] == '[' && rest[7] == ']' && rest[1] != '#') {
            if (const auto color = Color::FromHex(rest.substr(1, 6)); color && marked.palette.size() < 255) {
                open.push_back(static_cast<uint8_t>(marked.palette.size()));
                marked.palette.push_back(TextColors::ShownFor(*color));
                place += 8;
                continue;
            }
        }
        const auto code =
            rest[0] == '(' ? std::ranges::find_if(codes, [&](const auto& c) { return BeginsWith(rest, c); })
                           : codes.end();
        const bool isSymbol = code != codes.end();
        marked.characters.push_back(isSymbol ? symbol : Text::Next(text, place));
        marked.colors.push_back(open.back());
        marked.symbols.push_back(isSymbol ? static_cast<uint8_t>(code - codes.begin() + 1) : 0);
        if (isSymbol) place += code->size();
    }
    return marked;
}

MarkedText MarkedText::Literal(std::string_view text) {
    MarkedText marked;
    for (size_t place = 0; place < text.size();)
        marked.characters.push_back(Text::Next(text, place));
    marked.colors.resize(marked.characters.size());
    marked.symbols.resize(marked.characters.size());
    return marked;
}

std::string MarkedText::Plain() const {
    std::string plain;
    for (const char32_t character : characters)
        Text::Append(plain, character);
    return plain;
}

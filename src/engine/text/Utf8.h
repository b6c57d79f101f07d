#pragma once

#include <string>
#include <string_view>

// Walking through text by character. All text of the game is UTF-8; a byte that is none reads as U+FFFD.
namespace Text {
// The character at the place, which moves on behind it. The place must lie inside the text.
char32_t Next(std::string_view text, size_t& place);
void Append(std::string& text, char32_t character);
size_t Length(std::string_view text); // in characters
} // namespace Text

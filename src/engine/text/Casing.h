#pragma once

#include <string>
#include <string_view>

// How texts are brought into shape. Cases are those of all of Unicode, by the rules of English, whatever
// language the machine speaks.
namespace Text {
std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
// The first letter of each word large, the rest small. Words in capitals stay.
std::string Title(std::string_view text);
// The first character large, the rest as it is.
std::string Sentence(std::string_view text);
// Without the blanks at both ends.
std::string_view Trimmed(std::string_view text, std::string_view blanks = " \t\r\n");
} // namespace Text

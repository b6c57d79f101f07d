#pragma once

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <iterator>
#include <string_view>

// What several tools read from their command line. Each answers whether the whole text was one.

template<class T> bool ReadNumber(std::string_view text, T& number) {
    const char* end = text.data() + text.size();
    return std::from_chars(text.data(), end, number) == std::from_chars_result{end, std::errc{}};
}

// The value whose place in a list its name has.
template<class T, size_t count>
bool ReadName(std::string_view text, const char* const (&names)[count], T& value) {
    const auto found = std::ranges::find(names, text);
    if (found == std::end(names)) return false;
    value = static_cast<T>(found - names);
    return true;
}

// Answers whoever asks what a tool does.
inline bool TellsUse(int count, char** words, const char* use) {
    if (count != 2 || std::string_view(words[1]) != "--help") return false;
    std::puts(use);
    return true;
}

inline constexpr const char* gameNames[] = {"eight-ball", "nine-ball", "snooker",
                                            "free-pyramid"}; // in the order of OfferedGame

#pragma once

#include <string>
#include <string_view>

// The short ids under which players know each other. They can be turned back, and hide only the order in
// which players joined.
namespace ReadableId {
std::string Encode(std::string_view pid);    // digits for a number; "" for ""
std::string Decode(std::string_view text);   // "ERROR" when it is none
std::string ForPlayer(std::string_view pid); // "Player-" and the id
} // namespace ReadableId

#pragma once

#include <string_view>

namespace Text {
// The order in which a reader expects rows: "apple", "Apple", "Banana", "Item10", "Item2". Below 0 when a
// comes first. Names and keys of the program compare as plain strings instead.
int Compare(std::string_view a, std::string_view b);
} // namespace Text

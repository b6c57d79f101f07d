#pragma once

#include "base/Color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The characters that are left of a text once its marks are read: "[RRGGBB]" begins a colour, "[-]" returns
// to the one before, and codes such as "(Coin)" stand for a symbol, in any letter case. Other brackets are
// text.
struct MarkedText {
    static constexpr char32_t symbol = 0xFFFC; // stands for a symbol, in `Plain` too

    std::u32string characters;
    std::vector<uint8_t> colors;  // for each character, its place in the palette; 0 is the label's own
    std::vector<uint8_t> symbols; // likewise, the number of its code from 1 on; 0 for letters
    std::vector<Color> palette{Color{}};

    // `codes` are the known symbols, in lower case.
    static MarkedText Read(std::string_view text, const std::vector<std::string>& codes);
    static MarkedText Literal(std::string_view text); // as written by players

    std::string Plain() const; // in UTF-8
};

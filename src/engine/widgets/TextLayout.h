#pragma once

#include "base/Vector.h"
#include "engine/widgets/MarkedText.h"

#include <cmath>
#include <vector>

class Font;
class Typeface;

// Where the letters of a text stand. All lengths are in parts of the font size, so that one layout serves
// every size.
class TextLayout {
public:
    struct Item { // a letter, or a symbol when it has no typeface
        const Typeface* typeface = nullptr;
        unsigned glyph = 0;
        size_t character = 0; // of the marked text
        float x = 0;          // from the beginning of its line
        float advance = 0;
        Vector2 offset;
    };
    struct Line {
        size_t first = 0, end = 0; // of the items
        float width = 0;
    };

    // Finds the letters, which is what costs.
    // Without a font nothing is shown.
    void Set(MarkedText text, const Font* font, float spacing, bool hasEvenDigits = false);
    // Divides them into lines no wider than this. What is more than the lines allowed goes, and "…" tells so.
    void Break(float width = INFINITY, int mostLines = 0);

    const MarkedText& Text() const { return text; }
    const std::vector<Item>& Items() const { return placed; }
    const std::vector<Line>& Lines() const { return lines; }
    Vector2 Size() const; // of the widest line, by the height of all
    float LineHeight() const { return lineHeight; }
    float Baseline() const { return baseline; } // from the top of a line
    bool IsCut() const { return isCut; }

private:
    void Shape(const Font& font);
    void EvenDigits();
    void EndLine(size_t first, size_t end);
    void Cut(size_t first, float width);
    bool CanBreakAfter(size_t item) const;
    char32_t CharacterOf(const Item& item) const { return text.characters[item.character]; }

    MarkedText text;
    std::vector<Item> items, ellipsis; // as read, without places
    std::vector<Item> placed;
    std::vector<Line> lines;
    float spacing = 0, lineHeight = 1.2f, baseline = 0.9f;
    bool isCut = false;
};

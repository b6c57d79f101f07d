/*
 * Turns a marked text into placed glyphs in two stages. Set shapes the characters into items, with
 * lengths in parts of the font size, and Break copies those items line by line into the placed
 * ones, so a new width needs no new shaping. Break has to follow Set, which leaves the earlier
 * placed items and lines standing although their character indices already refer to the new text.
 * A character keeps its index through both stages, which is how breaking finds out what an item
 * stands for.
 */
#include "engine/widgets/TextLayout.h"

#include "engine/widgets/Font.h"
#include "engine/widgets/Typeface.h"

#include <algorithm>

namespace {

constexpr float symbolGap = 0.08f; // on both sides of a symbol

bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }

// Scripts that are written without spaces break between any two characters.
bool IsIdeograph(char32_t c) {
    return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           c >= 0x20000;
}
bool IsClosing(char32_t c) {
    return std::u32string_view(U"、。，．！？）」』】：；").find(c) != std::u32string_view::npos;
}

// A space or a zero width joiner stays with the typeface before it, so that it does not split a
// run. Otherwise the first typeface that has the character wins, and the front one stands in when
// none has it. The list must not be empty.
const Typeface* Choose(const std::vector<Typeface*>& typefaces, char32_t c, const Typeface* before) {
    if (before && (IsSpace(c) || c == 0x200D) && before->Has(c)) return before;
    const auto has = std::ranges::find_if(typefaces, [c](const Typeface* t) { return t->Has(c); });
    return has != typefaces.end() ? *has : typefaces.front();
}

// Texts are typed with the straight one.
std::u32string WithApostrophes(std::u32string characters) {
    // Only an apostrophe behind a character above '9' is curled: "don't" changes, 5' and one at
    // the very beginning stay straight. One character replaces one, so indices into the symbols
    // still fit.
    for (size_t i = 1; i < characters.size(); i++)
        if (characters[i] == '\'' && characters[i - 1] > '9') characters[i] = U'\u2019';
    return characters;
}

} // namespace

void TextLayout::Set(MarkedText marked, const Font* font, float letterSpacing, bool hasEvenDigits) {
    text = std::move(marked);
    std::ranges::replace_if(text.characters, [](char32_t c) { return c < ' ' && c != '\n'; }, U' ');
    spacing = letterSpacing;
    items.clear();
    ellipsis.clear();
    if (!font || font->Typefaces().empty()) return;
    lineHeight = font->lineHeight;
    const Typeface& main = *font->Typefaces().front();
    // What the line height leaves beyond ascent and descent is halved above and below. With 1.2,
    // 0.8 and 0.2 the baseline is 0.1 + 0.8 = 0.9 from the top.
    baseline = (lineHeight - main.Ascent() - main.Descent()) / 2 + main.Ascent();
    Shape(*font);
    if (hasEvenDigits) EvenDigits();
}

void TextLayout::Shape(const Font& font) {
    const std::vector<Typeface*>& typefaces = font.Typefaces();
    const TextSymbols* symbols = TextSymbols::Current();
    const std::u32string characters = WithApostrophes(text.characters);
    std::vector<Typeface::Glyph> glyphs;
    const auto add = [&](const Typeface* typeface, std::vector<Item>& to) {
        for (const Typeface::Glyph& glyph : glyphs)
            to.push_back({typeface, glyph.index, glyph.character, 0, glyph.advance + spacing, glyph.offset});
        glyphs.clear();
    };
    for (size_t i = 0; i < characters.size();) {
        // Symbols are stored one higher than their index, with 0 for none. A line break becomes an
        // item without typeface or width, because Break looks for it among the items.
        if (text.symbols[i] > 0 || characters[i] == '\n') {
            const AtlasSprite* sprite =
                text.symbols[i] > 0 ? symbols->SpriteOf(text.symbols[i] - 1u) : nullptr;
            // The sprite is scaled to the symbol height and keeps its proportions: 64 by 32 at
            // height 1 gives 2, and 2.16 with both gaps.
            const float width = sprite ? symbols->height * static_cast<float>(sprite->width) /
                                                 static_cast<float>(sprite->height) +
                                             2 * symbolGap
                                       : 0;
            items.push_back({nullptr, 0, i++, 0, width, {symbolGap, 0}});
            continue;
        }
        const size_t from = i;
        const Typeface* typeface = Choose(typefaces, characters[i++], nullptr);
        // A run goes on while the same typeface is chosen, so that its letters are shaped together
        // and can join or kern.
        while (i < characters.size() && text.symbols[i] == 0 && characters[i] != '\n' &&
               Choose(typefaces, characters[i], typeface) == typeface)
            i++;
        typeface->Shape(characters, from, i - from, glyphs);
        add(typeface, items);
    }
    // Shaped here in advance, since Cut has no font at hand.
    const std::u32string_view dots = U"…";
    const Typeface* typeface = Choose(typefaces, dots[0], nullptr);
    typeface->Shape(dots, 0, 1, glyphs);
    add(typeface, ellipsis);
}

void TextLayout::EvenDigits() {
    for (Item& item : items) {
        const char32_t c = CharacterOf(item);
        if (!item.typeface || c < '0' || c > '9') continue;
        // The advance already contains the spacing, so it is added here as well. A "1" of 0.4
        // among digits up to 0.6 wide gets 0.2 of room: it moves right by 0.1 and its advance
        // becomes 0.6.
        const float room = item.typeface->DigitWidth() + spacing - item.advance;
        item.offset.x += room / 2;
        item.advance += room;
    }
}

bool TextLayout::CanBreakAfter(size_t item) const {
    const char32_t c = CharacterOf(items[item]);
    if (IsSpace(c) || c == '-') return true;
    if (item + 1 == items.size()) return false;
    const char32_t next = CharacterOf(items[item + 1]);
    // A closing mark must not begin a line, and before a space the break waits until after it.
    return (IsIdeograph(c) || IsIdeograph(next)) && !IsClosing(next) && !IsSpace(next);
}

// Fills each line as far as it goes and returns to the last good break when an item does not fit.
// `first` is where the line begins, `goodEnd` the end it would have at that break; equal means
// that none was found yet.
void TextLayout::Break(float width, int mostLines) {
    placed.clear();
    lines.clear();
    isCut = false;
    width += spacing; // the last letter of a line needs none behind it
    size_t first = 0, goodEnd = 0;
    float x = 0;
    for (size_t i = 0; i < items.size(); i++) {
        const bool isLast = mostLines > 0 && static_cast<int>(lines.size()) + 1 == mostLines;
        if (CharacterOf(items[i]) == '\n') {
            if (isLast) return Cut(first, width);
            EndLine(first, i);
            first = goodEnd = i + 1;
            x = 0;
            continue;
        }
        x += items[i].advance;
        // The small allowance absorbs rounding in the sum, and spaces may hang over the edge.
        const bool isTooWide = x > width + 0.001f && !IsSpace(CharacterOf(items[i]));
        // The first item of a line stays even when it is too wide; otherwise the loop would never
        // get past it.
        if (isTooWide && i > first) {
            if (isLast) return Cut(first, width);
            // "ab cd" with advances of 1 and a width of 4 overflows at "d". The good end is 3, so
            // the line takes "ab " and the loop continues at "c".
            const size_t end = goodEnd > first ? goodEnd : i; // a word wider than the line is divided
            EndLine(first, end);
            first = goodEnd = end;
            i = end - 1; // once more from there
            x = 0;
            continue;
        }
        if (CanBreakAfter(i)) goodEnd = i + 1;
    }
    // Without any items this still makes one empty line, so the size is one line high.
    EndLine(first, items.size());
}

void TextLayout::EndLine(size_t first, size_t end) {
    Line line{placed.size(), 0, 0};
    float x = 0;
    for (size_t i = first; i < end; i++) {
        placed.push_back(items[i]);
        placed.back().x = x;
        x += items[i].advance;
        if (!IsSpace(CharacterOf(items[i]))) line.width = x - spacing; // spaces at the end do not count
    }
    line.end = placed.size();
    lines.push_back(line);
}

// The rest of the text becomes one line that ends in "…".
void TextLayout::Cut(size_t first, float width) {
    isCut = true;
    // The width comes from Break with one spacing already added, which pays for the one behind the
    // last dot.
    float room = width;
    for (const Item& dot : ellipsis)
        room -= dot.advance;
    // With a width of 3, dots of 1 and letters of 0.6, the room is 2: three letters fit and the
    // dots begin at 1.8.
    size_t end = first;
    for (float x = 0; end < items.size() && CharacterOf(items[end]) != '\n' && x + items[end].advance <= room;
         end++)
        x += items[end].advance;
    // Spaces go, so that the dots follow the last letter directly.
    while (end > first && IsSpace(CharacterOf(items[end - 1])))
        end--;
    EndLine(first, end);
    Line& line = lines.back();
    for (Item dot : ellipsis) {
        dot.x = placed.size() > line.first ? placed.back().x + placed.back().advance : 0;
        // The dots stand for the first character left out, which keeps their index valid for the
        // marked text.
        dot.character = end < items.size() ? items[end].character : text.characters.size() - 1;
        placed.push_back(dot);
        line.width = dot.x + dot.advance - spacing;
    }
    line.end = placed.size();
}

Vector2 TextLayout::Size() const {
    float width = 0;
    for (const Line& line : lines)
        width = std::max(width, line.width);
    return {width, lineHeight * static_cast<float>(lines.size())};
}

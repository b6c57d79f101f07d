#pragma once

#include "engine/widgets/Font.h"
#include "engine/widgets/TextLayout.h"
#include "engine/widgets/Widget.h"

#include <string>

// How a text looks. Plain values: a label sees by itself when one of them has changed.
struct TextStyle {
    Ref<Font> font; // none: the game's text font
    float fontSize = 24;
    float sizeScale = 1;
    float spacing = 0; // between letters, in parts of the font size

    enum class Alignment { Automatic, Left, Center, Right }; // automatic: that of the pivot
    friend ENUM_NAMES(Alignment, Automatic, Left, Center, Right);
    Alignment alignment = Alignment::Automatic;

    enum class Fit {
        Shrink,  // smaller letters, then "…"
        Wrap,    // more lines: the label is as high as they need
        OneLine, // cut with "…"
        Grow     // the label is as large as the text
    };
    friend ENUM_NAMES(Fit, Shrink, Wrap, OneLine, Grow);
    Fit fit = Fit::Shrink;
    int maxLines = 0;         // 0: as many as there is room for
    float leastScale = 0.85f; // that Shrink goes down to
    float leastSize = 20;     // ... and the font size below which it never goes

    enum class Effect { None, Shadow, Outline };
    friend ENUM_NAMES(Effect, None, Shadow, Outline);
    Effect effect = Effect::None;
    Vector2 effectDistance{1, 1}; // right and down; the larger one is the width of an outline
    Color effectColor{0, 0, 0, 1};
    float effectSoftness = 0; // of a shadow, in units

    bool useGradient = false; // the colour times these, over the height of a line
    Color gradientTop, gradientBottom{0.7f, 0.7f, 0.7f, 1};
    float fontSlant = 0; // to the right for each unit up

    bool inCapitals = false;
    bool hasEvenDigits = false; // all as wide as the widest: a number that changes moves nothing beside it
    bool isLiteral = false;     // shows marks as they are written: for what players write

    bool operator==(const TextStyle&) const = default;
};

// A text. "[RRGGBB]" begins a colour, "[-]" returns to the one before, codes such as "(Coin)" show a symbol.
class Label : public Widget, public TextStyle {
public:
    const std::string& Text() const { return text; }
    void SetText(std::string_view value);
    // What is left after the marks are read; a symbol is one character.
    std::string PrintedText() const { return Laid().Text().Plain(); }
    Vector2 PrintedSize() const; // as fitted
    float NaturalWidth() const;  // on one line, in its full size

    // Only the first characters are drawn. A fraction fades the next one in; below 0 all are drawn.
    float visibleCharacters = -1;

    // For whoever exchanges fonts: remembers the present one unless one is remembered.
    void SaveOriginalFont();
    Font* OriginalFont();

    // The place of a caret before a character of the printed text, and its height, in the label's space.
    Rect CaretAt(size_t character) const;

    std::shared_ptr<Material> GetMaterial() const override;

    FIELDS(Label, Widget, text, font, fontSize, sizeScale, spacing, alignment, fit, maxLines, leastScale,
           leastSize, effect, effectDistance, effectColor, effectSoftness, useGradient, gradientTop,
           gradientBottom, fontSlant, isLiteral, inCapitals, hasEvenDigits)

protected:
    void OnUpdate() override;
    void OnFill(Geometry& geometry) override;
    bool StandsOnPixels() const override { return true; }

private:
    const TextLayout& Laid() const; // brought up to date when anything it depends on has changed
    void Fit() const;
    float PixelsPerUnit();
    Vector2 LineStart(size_t line) const; // of its baseline
    void AddLetters(Geometry& geometry, bool isEffect) const;
    void AddSymbols(Geometry& geometry) const;
    Color32 ColorAt(const TextLayout::Item& item, float gradient, float alpha) const;

    std::string text;
    Ref<Font> originalFont;

    mutable TextLayout layout;
    mutable TextStyle laidStyle;
    mutable bool isLaid = false, isNew = true, hasSymbols = false;
    mutable int laidWidth = 0, laidHeight = 0;
    mutable float size = 24; // of the letters, once fitted
    mutable float naturalWidth = 0;
    float filledCharacters = -1, filledPixels = 0;
    float seenScale = 0;
    int scaledInFrame = 0;
    int filledPage = 0;
};

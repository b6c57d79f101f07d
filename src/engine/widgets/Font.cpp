#include "engine/widgets/Font.h"

#include "engine/text/Casing.h"
#include "engine/widgets/TextLayout.h"
#include "engine/widgets/Typeface.h"

DESCRIBED(Font)
DESCRIBED(TextSymbols)

const std::vector<Typeface*>& Font::Typefaces() const {
    if (typefaces.empty())
        for (const std::string& file : files)
            if (Typeface* typeface = Typeface::Find(file)) typefaces.push_back(typeface);
    return typefaces;
}

Vector2 Font::Measure(std::string_view text, float size, float spacing) const {
    const TextSymbols* symbols = TextSymbols::Current();
    TextLayout layout;
    layout.Set(MarkedText::Read(text, symbols ? symbols->Codes() : std::vector<std::string>{}), this,
               spacing);
    layout.Break();
    return layout.Size() * size;
}

Font* Font::Standard() { return Assets::Find<Font>("TextFont"); }

TextSymbols* TextSymbols::Current() { return Assets::Find<TextSymbols>(); }

void TextSymbols::OnLoaded() {
    for (const Symbol& symbol : symbols)
        codes.push_back(Text::Lower(symbol.code));
}

const AtlasSprite* TextSymbols::SpriteOf(size_t symbol) const {
    return atlas && symbol < symbols.size() ? atlas->Find(symbols[symbol].sprite) : nullptr;
}

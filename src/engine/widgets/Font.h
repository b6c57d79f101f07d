#pragma once

#include "base/Vector.h"
#include "engine/data/DataAsset.h"
#include "engine/widgets/Atlas.h"

#include <string_view>

class Typeface;

// What texts are set in: a typeface, and others for the letters that it lacks.
class Font : public DataAsset {
public:
    std::vector<std::string> files; // below assets/; the first that has a letter shows it
    float lineHeight = 1.2f;        // in parts of the font size

    const std::vector<Typeface*>& Typefaces() const;

    // The printed size of a text with its marks read, on lines as it breaks itself.
    Vector2 Measure(std::string_view text, float size, float spacing = 0) const;

    static Font* Standard(); // for labels that name none

    FIELDS(Font, DataAsset, files, lineHeight)

private:
    mutable std::vector<Typeface*> typefaces; // opened on first use
};

// The symbols that codes such as "(Coin)" stand for in every text.
class TextSymbols : public DataAsset {
public:
    struct Symbol {
        std::string code, sprite;
        FIELDS(Symbol, NoBase, code, sprite)
    };
    Ref<Atlas> atlas;
    std::vector<Symbol> symbols;
    float height = 1.3f; // in parts of the font size

    static TextSymbols* Current();                                  // none where content brings none
    const std::vector<std::string>& Codes() const { return codes; } // in lower case
    const AtlasSprite* SpriteOf(size_t symbol) const;

    FIELDS(TextSymbols, DataAsset, atlas, symbols, height)

private:
    void OnLoaded() override;
    std::vector<std::string> codes;
};

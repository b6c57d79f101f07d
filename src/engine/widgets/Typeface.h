#pragma once

#include "base/Vector.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One font file: which letters it has, how they follow each other, and their pictures at any size.
class Typeface {
public:
    // Below assets/; the same file is opened once a game. None, with a line in the log, when it does not
    // read.
    static Typeface* Find(const std::string& file);

    ~Typeface();
    Typeface(const Typeface&) = delete;
    Typeface& operator=(const Typeface&) = delete;

    bool Has(char32_t character) const;
    // In parts of the font size; the second is positive too.
    float Ascent() const { return ascent; }
    float Descent() const { return descent; }
    float DigitWidth() const { return digitWidth; } // of the widest

    struct Glyph {
        unsigned index = 0;
        size_t character = 0; // of the text
        float advance = 0;    // in parts of the font size, like the offset
        Vector2 offset;
    };
    // Appends what shows text[from, from + count), in the order of reading or, in Hebrew and Arabic, of
    // seeing.
    void Shape(std::u32string_view text, size_t from, size_t count, std::vector<Glyph>& glyphs) const;

    struct Picture {
        int width = 0, height = 0;
        int left = 0, top = 0;         // of its upper left corner from the pen, y up
        std::vector<uint8_t> coverage; // rows from the top
    };
    // `shift` moves it right by a part of a pixel; `outline` makes it thicker all round, in pixels.
    Picture Draw(unsigned glyph, float pixelSize, float shift, float outline) const;

private:
    struct Handles;
    explicit Typeface(std::unique_ptr<Handles> handles);
    static std::unique_ptr<Typeface> Open(const std::string& file);

    const std::unique_ptr<Handles> handles;
    float ascent = 0.8f, descent = 0.2f, digitWidth = 0;
};

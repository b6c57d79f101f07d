/*
 * Opens font files and gives their measures, shaped glyphs and pictures. HarfBuzz decides which
 * glyphs follow each other and how far apart, FreeType looks up characters and draws, and both
 * work on the same file in memory. Find keeps one typeface per file, Shape yields glyph indices in
 * units free of size, and Draw takes such an index together with a pixel size.
 */
#include "engine/widgets/Typeface.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/core/PerGame.h"

#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include <hb.h>
#include <map>

#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace {

// Made at the first call and shared by all faces and strokers.
FT_Library Library() {
    static const std::unique_ptr<FT_LibraryRec_, FT_Error (*)(FT_Library)> library(
        [] {
            FT_Library made = nullptr;
            FT_Init_FreeType(&made);
            return made;
        }(),
        FT_Done_FreeType);
    return library.get();
}

constexpr int loadFlags = FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT; // sharp rows, untouched widths

} // namespace

struct Typeface::Handles {
    hb_blob_t* file = nullptr; // both libraries read from it; the system loads only what they look at
    FT_Face face = nullptr;
    hb_font_t* font = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();

    // The file goes last, because the FreeType face reads from its memory without a copy. The face
    // is missing when opening failed, hence the check; HarfBuzz accepts null in its destroy
    // functions.
    ~Handles() {
        hb_buffer_destroy(buffer);
        hb_font_destroy(font);
        if (face) FT_Done_Face(face);
        hb_blob_destroy(file);
    }
};

Typeface* Typeface::Find(const std::string& file) {
    static PerGame<std::map<std::string, std::unique_ptr<Typeface>>> open;
    Library(); // outlives every game
    // A file that does not read keeps its empty entry, so it is tried and logged once, and later
    // calls return null straight away.
    const auto [place, isNew] = open->try_emplace(file);
    if (isNew) place->second = Open(file);
    return place->second.get();
}

std::unique_ptr<Typeface> Typeface::Open(const std::string& file) {
    auto handles = std::make_unique<Handles>();
    handles->file = hb_blob_create_from_file(Application::AssetPath(file).c_str());
    unsigned size = 0;
    const char* bytes = hb_blob_get_data(handles->file, &size);
    if (size == 0 || FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes),
                                        static_cast<FT_Long>(size), 0, &handles->face)) {
        Log::Error("The font \"" + file + "\" does not read");
        return nullptr;
    }
    return std::unique_ptr<Typeface>(new Typeface(std::move(handles)));
}

Typeface::Typeface(std::unique_ptr<Handles> opened) : handles(std::move(opened)) {
    const FT_Face face = handles->face;
    const auto units = static_cast<float>(face->units_per_EM);
    ascent = static_cast<float>(face->ascender) / units;
    // FreeType gives the descender as negative below the baseline: -200 in an em of 1000 becomes
    // 0.2.
    descent = -static_cast<float>(face->descender) / units;
    hb_face_t* shapes = hb_face_create(handles->file, 0);
    handles->font = hb_font_create(shapes); // measures in units of the em
    // The font holds its own reference to the face, so this one can be given up.
    hb_face_destroy(shapes);
    std::vector<Glyph> digits;
    // Shape needs the face and the font, so this has to come after both are there.
    Shape(U"0123456789", 0, 10, digits);
    for (const Glyph& digit : digits)
        digitWidth = std::max(digitWidth, digit.advance);
}

Typeface::~Typeface() = default;

bool Typeface::Has(char32_t character) const { return FT_Get_Char_Index(handles->face, character) != 0; }

void Typeface::Shape(std::u32string_view text, size_t from, size_t count, std::vector<Glyph>& glyphs) const {
    // Although the method is const, it writes to the one buffer of this typeface, so two calls on
    // it must not overlap.
    hb_buffer_t* buffer = handles->buffer;
    hb_buffer_clear_contents(buffer);
    // The whole text is passed along with the range, so letters next to it count as context and
    // the clusters are indices into the whole text, not into the range.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), static_cast<int>(text.size()),
                        static_cast<unsigned>(from), static_cast<int>(count));
    // Direction and script are taken from the letters themselves.
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(handles->font, buffer, nullptr, 0);
    unsigned length = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &length);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &length);
    const float unit = 1.0f / static_cast<float>(handles->face->units_per_EM);
    // After shaping, `codepoint` holds a glyph index and no longer a character. Several characters
    // can end in one glyph, so the count may differ from the one asked for.
    for (unsigned i = 0; i < length; i++)
        glyphs.push_back(
            {infos[i].codepoint, infos[i].cluster, static_cast<float>(positions[i].x_advance) * unit,
             Vector2{static_cast<float>(positions[i].x_offset), static_cast<float>(positions[i].y_offset)} *
                 unit});
}

// Gives an empty picture when the glyph does not load or render.
Typeface::Picture Typeface::Draw(unsigned index, float pixelSize, float shift, float outline) const {
    const FT_Face face = handles->face;
    // FreeType counts in 64ths, and at 72 dots per inch a point is a pixel: 12.5 pixels become
    // 800.
    FT_Set_Char_Size(face, 0, std::lround(pixelSize * 64), 72, 72);
    if (FT_Load_Glyph(face, index, loadFlags)) return {};
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph)) return {};
    if (outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, std::lround(outline * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border, which encloses the letter as well, and frees the glyph it
        // replaces.
        FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    FT_Vector move{std::lround(shift * 64), 0};
    Picture picture;
    // On success the bitmap takes the place of the outline in `glyph`, so the one release at the
    // end serves both outcomes.
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &move, 1)) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = drawn->bitmap;
        picture = {
            static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), drawn->left, drawn->top, {}};
        for (unsigned row = 0; row < bitmap.rows; row++) {
            // A row in memory can be longer than the picture is wide, so rows are copied one by
            // one without their padding.
            const uint8_t* start = bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch;
            picture.coverage.insert(picture.coverage.end(), start, start + bitmap.width);
        }
    }
    FT_Done_Glyph(glyph);
    return picture;
}

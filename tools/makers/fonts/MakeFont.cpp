// Cuts the characters that players use out of the large font for Chinese, Japanese and Korean.
//   make_font COLLECTION "Face name" OUT

#include "base/Files.h"

#include <cstdio>
#include <cstring>
#include <hb-ot.h>
#include <hb-subset.h>
#include <memory>
#include <unicode/ucnv.h>

namespace {

// Makes a deleter out of a C function, so that unique_ptr frees HarfBuzz's objects on every way
// out.
template<auto Destroy> struct Destroyer {
    void operator()(auto* thing) const { Destroy(thing); }
};
using Face = std::unique_ptr<hb_face_t, Destroyer<hb_face_destroy>>;

// Compares the full English name of each face in the collection and answers an empty pointer if
// none fits. The face holds its own reference to the blob, so it may outlive the one released
// here.
Face FindFace(const char* file, const std::string& wanted) {
    const std::unique_ptr<hb_blob_t, Destroyer<hb_blob_destroy>> blob(hb_blob_create_from_file(file));
    for (unsigned i = 0; i < hb_face_count(blob.get()); i++) {
        Face face(hb_face_create(blob.get(), i));
        char name[100];
        unsigned size = sizeof name;
        hb_ot_name_get_utf8(face.get(), HB_OT_NAME_ID_FULL_NAME, hb_language_from_string("en", -1), &size,
                            name);
        if (wanted == name) return face;
    }
    return {};
}

// The double-byte characters of an old national character set: the ones in everyday use there.
void AddCharacterSet(hb_set_t* characters, const char* name) {
    UErrorCode status = U_ZERO_ERROR;
    UConverter* converter = ucnv_open(name, &status);
    // Both bytes run over 94 values, which makes 8836 pairs; not all of them stand for a
    // character.
    for (int lead = 0xA1; U_SUCCESS(status) && lead <= 0xFE; lead++)
        for (int trail = 0xA1; trail <= 0xFE; trail++) {
            const char bytes[] = {static_cast<char>(lead), static_cast<char>(trail)};
            const char* at = bytes;
            // New for each pair, since ICU's functions do nothing when they are handed an earlier
            // error.
            UErrorCode unknown = U_ZERO_ERROR;
            const UChar32 character = ucnv_getNextUChar(converter, &at, bytes + 2, &unknown);
            // U+FFFD is what ICU answers for bytes without a character. Everything up to 0xFF is
            // left out here; main adds the ASCII part itself.
            if (U_SUCCESS(unknown) && character > 0xFF && character != 0xFFFD)
                hb_set_add(characters, character);
        }
    ucnv_close(converter);
}

} // namespace

int main(int count, char** arguments) {
    // A wrong number of arguments ends in the same message as an unknown face.
    const Face face = count == 4 ? FindFace(arguments[1], arguments[2]) : nullptr;
    if (!face) {
        std::fputs("make_font COLLECTION \"Face name\" OUT: no such face\n", stderr);
        return 1;
    }
    hb_subset_input_t* input = hb_subset_input_create_or_fail();
    // Belongs to the input and is freed with it. Characters found in several of the sets below are
    // kept once.
    hb_set_t* characters = hb_subset_input_unicode_set(input);
    hb_set_add_range(characters, 0x20, 0x7E); // or blanks inside Chinese text come out wrong
    AddCharacterSet(characters, "gb2312");
    AddCharacterSet(characters, "euc-kr");
    AddCharacterSet(characters, "euc-jp");

    const Face cut(hb_subset_or_fail(face.get(), input));
    hb_subset_input_destroy(input);
    if (!cut) return 1;
    const std::unique_ptr<hb_blob_t, Destroyer<hb_blob_destroy>> blob(hb_face_reference_blob(cut.get()));
    unsigned size = 0;
    // The data belongs to the blob, which must therefore live until the file is written.
    const char* data = hb_blob_get_data(blob.get(), &size);
    std::string error;
    if (!Files::WriteAtomically(arguments[3], {reinterpret_cast<const uint8_t*>(data), size}, &error)) {
        std::fprintf(stderr, "%s\n", error.c_str());
        return 1;
    }
}

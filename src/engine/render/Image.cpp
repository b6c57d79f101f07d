/*
 * Turns PNG and JPEG files into pixels and back. Decode tells them apart by the PNG signature:
 * PNGs go to libpng, the rest to stb_image, which is built for JPEG alone. Both ways check the
 * size given in the header before they decode pixels. Rows change their order on the way in and
 * out, by a negative row stride in libpng and by Flipped for stb. Failed reading gives no image,
 * failed PNG writing no bytes.
 */
#include "engine/render/Image.h"

#include <png.h>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wsign-compare"
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#include <stb/stb_image.h>
#define STBI_WRITE_NO_STDIO
#define STB_IMAGE_WRITE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace {

// The JPEG writer calls this repeatedly with pieces of the file; its first argument is the pointer
// given to stbi_write_jpg_to_func, so that has to be a Bytes.
void Append(void* bytes, void* data, int size) {
    const auto* first = static_cast<const uint8_t*>(data);
    static_cast<Bytes*>(bytes)->insert(static_cast<Bytes*>(bytes)->end(), first, first + size);
}

// Files begin with the highest row, images with the lowest.
Image Flipped(const void* pixels, int width, int height) {
    Image flipped;
    flipped.width = width;
    flipped.height = height;
    flipped.pixels.reserve(static_cast<size_t>(width) * height);
    // Starts just past the last row and steps back one row at a time. For 3 by 2 pixels it copies
    // 3 to 5 first, then 0 to 2.
    const auto* end = static_cast<const Color32*>(pixels) + static_cast<size_t>(width) * height;
    for (int y = 0; y < height; y++, end -= width)
        flipped.pixels.insert(flipped.pixels.end(), end - width, end);
    return flipped;
}

// The start waits for the largest one, so the quickest library reads them.
std::optional<Image> DecodePng(std::span<const uint8_t> file, int largestSide) {
    // libpng demands a zeroed structure with its version set before the first call.
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) return {};
    const auto largest = static_cast<png_uint_32>(largestSide);
    std::optional<Image> image;
    if (png.width <= largest && png.height <= largest) {
        // Set between the two reading steps, this makes libpng convert whatever the file holds to
        // four bytes per pixel, as in Color32.
        png.format = PNG_FORMAT_RGBA;
        image.emplace(static_cast<int>(png.width), static_cast<int>(png.height), Color32{});
        // The stride counts bytes here: -12 for a width of 3. Its sign tells libpng that the
        // buffer begins with the lowest row.
        const int fromLowestRow = -4 * image->width;
        if (!png_image_finish_read(&png, nullptr, image->pixels.data(), fromLowestRow, nullptr))
            image.reset();
    }
    // Needed for a picture that is too large, where the second step never ran to release what the
    // first one allocated.
    png_image_free(&png);
    return image;
}

} // namespace

std::optional<Image> Image::Decode(std::span<const uint8_t> file, int largestSide) {
    // png_sig_cmp returns 0 for a match. The minimum keeps it from reading past the end of a file
    // shorter than the signature.
    if (!png_sig_cmp(file.data(), 0, std::min<size_t>(8, file.size()))) return DecodePng(file, largestSide);
    const int size = static_cast<int>(file.size());
    int width = 0, height = 0, channels = 0;
    // The length is tested first, so stb never sees a size that didn't fit into an int.
    if (file.size() > (1u << 28) || !stbi_info_from_memory(file.data(), size, &width, &height, &channels))
        return {};
    if (width < 1 || height < 1 || width > largestSide || height > largestSide) return {};
    stbi_uc* decoded = stbi_load_from_memory(file.data(), size, &width, &height, &channels, 4);
    if (!decoded) return {};
    Image image = Flipped(decoded, width, height);
    stbi_image_free(decoded);
    return image;
}

Bytes Image::EncodePng() const {
    if (pixels.empty()) return {};
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST; // to read, above all: rows that need no arithmetic
    // This is an upper bound for the buffer; the writer replaces size with the true length, to
    // which the file is then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    Bytes file(size);
    const bool isWritten =
        png_image_write_to_memory(&png, file.data(), &size, 0, pixels.data(), -4 * width, nullptr);
    file.resize(isWritten ? size : 0);
    return file;
}

Bytes Image::EncodeJpeg(int quality) const {
    Bytes file;
    if (pixels.empty()) return file;
    const Image flipped = Flipped(pixels.data(), width, height);
    stbi_write_jpg_to_func(Append, &file, width, height, 4, flipped.pixels.data(), quality);
    return file;
}

void Image::Premultiply() {
    for (Color32& c : pixels) {
        // Adding 127 rounds to the nearest value: 101 at alpha 128 gives 13055 / 255 = 51, where
        // plain division would give 50. Alpha 255 leaves a colour unchanged.
        const auto times = [a = c.a](uint8_t v) { return static_cast<uint8_t>((v * a + 127) / 255); };
        c = {times(c.r), times(c.g), times(c.b), c.a};
    }
}

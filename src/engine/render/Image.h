#pragma once

#include "base/Color.h"
#include "base/Files.h"

#include <optional>
#include <span>
#include <vector>

// A picture in memory. The first row is the lowest one, as in textures and on the screen.
struct Image {
    int width = 0, height = 0;
    std::vector<Color32> pixels;

    Image() = default;
    Image(int width, int height, Color32 fill = {})
        : width(width), height(height), pixels(static_cast<size_t>(width) * height, fill) {}

    Color32& At(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
    Color32 At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }

    // PNG or JPEG. None for anything broken, cut off or larger than allowed: other players send pictures too.
    static std::optional<Image> Decode(std::span<const uint8_t> file, int largestSide = 8192);
    Bytes EncodePng() const;
    Bytes EncodeJpeg(int quality = 75) const; // without alpha

    void Premultiply();
};

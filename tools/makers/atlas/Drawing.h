#pragma once

#include "engine/render/Image.h"

#include <array>
#include <string>
#include <vector>

// Left, right, top, bottom.
using Edges = std::array<float, 4>;

// One picture of the atlas, made from an SVG file whose name is the sprite's name. The file's outermost
// element may say more, in units of the interface (its width and height):
//   data-border="L R T B"   what keeps its size when the sprite is stretched
//   data-outside="L R T B"  how far shadows and glows reach beyond the widget; one number serves all four
//   data-heights="80 56"    draws it once for each height of the widget, as NAME-80 and NAME-56
//   data-also="A, B"        further names for the same picture, of its first height
struct Drawing {
    std::vector<std::string> names;
    Edges border = {}, outside = {};
    Image image; // colours already multiplied by their alpha

    // All sprites of one file. Throws with a sentence for the person who draws.
    static std::vector<Drawing> FromFile(const Files::Path& file, float pixelsPerUnit);
};

#pragma once

#include "base/Vector.h"

#include <memory>

class Material;
class Texture;
class Typeface;

// The picture that holds all letters drawn so far, each at the size and place in its pixel at which it is
// seen. Materials of widgets show it beside their own texture, so that texts and sprites go into one draw
// call.
namespace GlyphPage {

struct Look {
    float pixelSize = 0;
    float shift = 0;   // right within the pixel, 0 to 1
    float outline = 0; // pixels all round
    float blur = 0;    // pixels, for soft shadows
};
struct Place {
    Vector2 min, max;     // pixels from the pen, y up
    Vector2 uvMin, uvMax; // as widgets write them
    bool IsEmpty() const { return min.x == max.x; }
};
// Draws it when it is new.
Place Find(const Typeface& typeface, unsigned glyph, const Look& look);

// Grows when the page was full and began anew: what was found before is gone.
int Generation();

const std::shared_ptr<Texture>& GetTexture();
const std::shared_ptr<Material>& GetMaterial(); // for texts without inline symbols
// For the material of a widget's own texture, so that texts can share its draw calls.
void Prepare(Material& material);

// Whether what is drawn with `next` can follow in a batch; a batch of texts alone takes the other's material.
bool Share(std::shared_ptr<Material>& batch, const std::shared_ptr<Material>& next);

// The nearest whole pixel of the screen, in interface units.
Vector3 ToPixels(Vector3 point);

} // namespace GlyphPage

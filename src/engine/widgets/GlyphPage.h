#pragma once

#include "base/Vector.h"

#include <memory>

class Material;

// The picture that holds all letters drawn so far. Materials of widgets show it beside their own texture, so
// that texts and sprites go into one draw call.
namespace GlyphPage {

// For texts without inline symbols.
const std::shared_ptr<Material>& GetMaterial();

// Whether what is drawn with `next` can follow in a batch; a batch of texts alone takes the other's material.
bool Share(std::shared_ptr<Material>& batch, const std::shared_ptr<Material>& next);

// The nearest whole pixel of the screen, in interface units.
Vector3 ToPixels(Vector3 point);

} // namespace GlyphPage

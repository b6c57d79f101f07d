#include "engine/widgets/GlyphPage.h"

#include "engine/render/Material.h"
#include "engine/widgets/InterfaceRoot.h"

#include <cmath>

const std::shared_ptr<Material>& GlyphPage::GetMaterial() {
    static const auto material = std::make_shared<Material>("Unlit/Premultiplied Colored");
    return material;
}

bool GlyphPage::Share(std::shared_ptr<Material>& batch, const std::shared_ptr<Material>& next) {
    if (batch == next) return true;
    if (next == GetMaterial()) return batch->Has("_GlyphTex");
    if (batch != GetMaterial() || !next->Has("_GlyphTex")) return false;
    batch = next;
    return true;
}

Vector3 GlyphPage::ToPixels(Vector3 point) {
    const float unit = InterfaceRoot::UnitsPerPixel();
    return {std::round(point.x / unit) * unit, std::round(point.y / unit) * unit, point.z};
}

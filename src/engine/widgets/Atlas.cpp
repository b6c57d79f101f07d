#include "engine/widgets/Atlas.h"

#include <algorithm>

namespace {

std::shared_ptr<Material> MaterialFor(const std::shared_ptr<Texture>& texture, const char* shader) {
    auto material = std::make_shared<Material>(shader);
    material->Set("_MainTex", texture);
    return material;
}

} // namespace

Atlas::Atlas(std::shared_ptr<Texture> texture, bool premultiplied)
    : texture(std::move(texture)),
      spriteMaterial(MaterialFor(this->texture, premultiplied ? "Unlit/Premultiplied Colored"
                                                              : "Unlit/Transparent Colored")),
      premultiplied(premultiplied) {}

const AtlasSprite* Atlas::Find(std::string_view name) const {
    const std::vector<AtlasSprite>& all = Used().sprites;
    const auto found = std::ranges::lower_bound(
        all, name, {}, [](const AtlasSprite& s) { return std::string_view(s.name); });
    return found != all.end() && found->name == name ? &*found : nullptr;
}

void Atlas::Add(AtlasSprite sprite) {
    const auto place = std::ranges::lower_bound(sprites, sprite.name, {}, &AtlasSprite::name);
    if (place != sprites.end() && place->name == sprite.name)
        *place = std::move(sprite);
    else
        sprites.insert(place, std::move(sprite));
}

Rect Atlas::ToCoordinates(float x, float y, float width, float height) const {
    const std::shared_ptr<Texture>& used = GetTexture();
    if (!used || used->Width() == 0 || used->Height() == 0) return {};
    const float w = static_cast<float>(used->Width()), h = static_cast<float>(used->Height());
    return {x / w, 1 - (y + height) / h, width / w, height / h};
}

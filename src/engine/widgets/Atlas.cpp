/*
 * Builds an atlas from a JSON description and a texture, and keeps its sprites sorted by name.
 * Load fetches both files and passes them to Read, which sets the texture and then fills the
 * sprites through Add. Lookups go through Used, so a replacement answers them, while SetTexture
 * and Add change this atlas itself and raise its version.
 */
#include "engine/widgets/Atlas.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/data/JsonRecord.h"
#include "engine/widgets/GlyphPage.h"
#include "engine/widgets/InterfaceRoot.h"

#include <algorithm>
#include <array>

DESCRIBED(Atlas)

namespace {

// The description that the build writes beside the picture.
struct SpriteRecord {
    std::string name;
    int x = 0, y = 0, width = 0, height = 0;
    std::array<int, 4> border{}, padding{}; // left, right, top, bottom
    FIELDS(SpriteRecord, NoBase, name, x, y, width, height, border, padding)
};
struct AtlasRecord {
    float pixelSize = 1;
    bool premultiplied = true;
    std::vector<SpriteRecord> sprites;
    FIELDS(AtlasRecord, NoBase, pixelSize, premultiplied, sprites)
};

// An interface unit is a pixel there, and the pictures have two for each.
constexpr int halfUpTo = static_cast<int>(InterfaceRoot::leastHeight);

AtlasSprite::Sides ToSides(const std::array<int, 4>& s) { return {s[0], s[1], s[2], s[3]}; }

} // namespace

bool Atlas::Load(const std::string& name) {
    std::string error;
    const auto text = Files::ReadText(Application::AssetPath(name + ".json"), &error);
    if (!text) {
        Log::Error("The atlas \"" + name + "\" does not read: " + error);
        return false;
    }
    const auto picture =
        Texture::Load(name + ".png", {.premultiplied = true, .mipmaps = true, .halfUpTo = halfUpTo});
    // Without a picture Read does not run, and the atlas keeps what it had.
    return picture && Read(*text, picture);
}

bool Atlas::Read(std::string_view description, std::shared_ptr<Texture> picture) {
    AtlasRecord record;
    // Parsed into a separate record, so a description that fails leaves the present sprites and
    // texture in place.
    if (!ReadRecord(description, record)) {
        Log::Error("The description of an atlas does not read");
        return false;
    }
    SetTexture(std::move(picture), record.premultiplied);
    SetPixelSize(record.pixelSize);
    sprites.clear();
    for (SpriteRecord& s : record.sprites)
        Add({std::move(s.name), s.x, s.y, s.width, s.height, ToSides(s.border), ToSides(s.padding)});
    return true;
}

void Atlas::OnLoaded() {
    // The file comes first because MaterialWith binds the texture that is set at that moment.
    if (!file.empty()) Load(file);
    if (!desaturatedShader.empty()) desaturatedMaterial = MaterialWith(desaturatedShader);
    if (!shinyShader.empty()) shinyMaterial = MaterialWith(shinyShader);
}

void Atlas::SetTexture(std::shared_ptr<Texture> picture, bool isPremultiplied) {
    texture = std::move(picture);
    premultiplied = isPremultiplied;
    version++;
    // The shader's blending has to match whether the picture's colours are already multiplied by
    // alpha.
    spriteMaterial =
        MaterialWith(premultiplied ? "Unlit/Premultiplied Colored" : "Unlit/Transparent Colored");
}

std::shared_ptr<Material> Atlas::MaterialWith(const std::string& shader) const {
    auto material = std::make_shared<Material>(shader);
    material->Set("_MainTex", texture);
    GlyphPage::Prepare(*material);
    return material;
}

const AtlasSprite* Atlas::Find(std::string_view name) const {
    const std::vector<AtlasSprite>& all = Used().sprites;
    // A binary search, which relies on the order that Add keeps. It yields the first name not less
    // than the wanted one, possibly another name or the end, hence the check below.
    const auto found = std::ranges::lower_bound(all, name, std::less<>(), &AtlasSprite::name);
    return found != all.end() && found->name == name ? &*found : nullptr;
}

void Atlas::Add(AtlasSprite sprite) {
    version++;
    // Inserting at this place keeps the order by name. It may also move the other sprites in
    // memory, so pointers from an earlier Find do not survive it.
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
    // The rectangle's lower edge, y + height, becomes its origin. In a texture 200 pixels high, y
    // 50 and height 20 give 1 - 70/200 = 0.65 and a height of 0.1.
    return {x / w, 1 - (y + height) / h, width / w, height / h};
}

#pragma once

#include "base/Rect.h"
#include "engine/render/Material.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One picture of an atlas. All lengths in pixels of its texture, y counted down from the top edge.
struct AtlasSprite {
    struct Sides {
        int left = 0, right = 0, top = 0, bottom = 0;
        bool IsEmpty() const { return left == 0 && right == 0 && top == 0 && bottom == 0; }
    };
    std::string name;
    int x = 0, y = 0, width = 0, height = 0;
    Sides border;  // kept whole when the picture is stretched
    Sides padding; // transparent edges that were cut away

    bool HasBorder() const { return !border.IsEmpty(); }
};

// Many pictures in one texture, found by their exact names.
class Atlas {
public:
    explicit Atlas(std::shared_ptr<Texture> texture, bool premultiplied = true);

    const AtlasSprite* Find(std::string_view name) const;
    const std::vector<AtlasSprite>& Sprites() const { return Used().sprites; }
    void Add(AtlasSprite sprite); // one of the same name is replaced

    float PixelSize() const { return Used().pixelSize; } // interface units for each pixel of the texture
    void SetPixelSize(float units) { pixelSize = units; }
    bool IsPremultiplied() const { return Used().premultiplied; }

    const std::shared_ptr<Texture>& GetTexture() const { return Used().texture; }
    // The last two are optional and may be none.
    const std::shared_ptr<Material>& SpriteMaterial() const { return Used().spriteMaterial; }
    const std::shared_ptr<Material>& DesaturatedMaterial() const { return Used().desaturatedMaterial; }
    const std::shared_ptr<Material>& ShinyMaterial() const { return Used().shinyMaterial; }

    // Another atlas that answers everything in place of this one.
    void SetReplacement(std::shared_ptr<Atlas> atlas) { replacement = std::move(atlas); }

    // From the texture's pixels to its coordinates, which count up from the bottom.
    Rect ToCoordinates(float x, float y, float width, float height) const;

private:
    const Atlas& Used() const { return replacement ? replacement->Used() : *this; }

    std::vector<AtlasSprite> sprites; // by name
    std::shared_ptr<Texture> texture;
    std::shared_ptr<Material> spriteMaterial, desaturatedMaterial, shinyMaterial;
    std::shared_ptr<Atlas> replacement;
    float pixelSize = 1;
    bool premultiplied;
};

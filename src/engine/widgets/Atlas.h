#pragma once

#include "base/Rect.h"
#include "engine/data/DataAsset.h"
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

// Many pictures in one texture, found by their exact names. Content names it as any asset.
class Atlas : public DataAsset {
public:
    // From "NAME.png" and "NAME.json" below assets/, as the build makes them. False, with a line in the log,
    // when they do not read.
    bool Load(const std::string& file);
    // The same from a description that came at run time, with its picture.
    bool Read(std::string_view description, std::shared_ptr<Texture> picture);
    void SetTexture(std::shared_ptr<Texture> texture, bool premultiplied);
    void Add(AtlasSprite sprite); // one of the same name is replaced
    void SetPixelSize(float units) { pixelSize = units; }

    const AtlasSprite* Find(std::string_view name) const; // to be found again when Version has grown
    int Version() const { return replacement ? version + replacement->Version() : version; }
    const std::vector<AtlasSprite>& Sprites() const { return Used().sprites; } // by name

    float PixelSize() const { return Used().pixelSize; } // interface units for each pixel of the texture
    bool IsPremultiplied() const { return Used().premultiplied; }
    const std::shared_ptr<Texture>& GetTexture() const { return Used().texture; }

    // The last two are optional and may be none.
    const std::shared_ptr<Material>& SpriteMaterial() const { return Used().spriteMaterial; }
    const std::shared_ptr<Material>& DesaturatedMaterial() const { return Used().desaturatedMaterial; }
    const std::shared_ptr<Material>& ShinyMaterial() const { return Used().shinyMaterial; }

    // Another atlas that answers everything in place of this one.
    void SetReplacement(Atlas* atlas) {
        replacement = atlas;
        version++;
    }

    // From the texture's pixels, y down, to its coordinates, which count up from the bottom.
    Rect ToCoordinates(float x, float y, float width, float height) const;

    // What content says: the files, and the shaders of the optional materials.
    std::string file, desaturatedShader, shinyShader;
    FIELDS(Atlas, DataAsset, file, desaturatedShader, shinyShader, replacement)

private:
    void OnLoaded() override;
    const Atlas& Used() const { return replacement ? replacement->Used() : *this; }
    std::shared_ptr<Material> MaterialWith(const std::string& shader) const;

    std::vector<AtlasSprite> sprites;
    std::shared_ptr<Texture> texture;
    std::shared_ptr<Material> spriteMaterial, desaturatedMaterial, shinyMaterial;
    Ref<Atlas> replacement;
    float pixelSize = 1;
    int version = 1;
    bool premultiplied = true;
};

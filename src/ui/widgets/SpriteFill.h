#pragma once

#include "ui/widgets/UISprite.h"

#include <array>

// Builds the geometry of one sprite: a way of drawing for each of its kinds. Lengths that would give no tiles
// or too many draw nothing or fewer.
class SpriteFill {
public:
    SpriteFill(const UISprite& sprite, const AtlasSprite& record, Geometry& geometry);
    void Run();

    // A disc of 32 corners inside a rectangle: left, bottom, right, top.
    static void AddDisc(Geometry& geometry, Vector4 area, Vector4 uv, Color32 color);

private:
    using Type = UISprite::Type;
    using AdvancedType = UISprite::AdvancedType;
    using TileType = UISprite::TileType;
    using Quad = std::array<Vector2, 4>; // bottom left, top left, top right, bottom right

    // In SpriteFill.cpp.
    void SimpleFill();
    void SlicedFill();
    void TiledFill();
    void FilledFill();
    void AdvancedFill();
    void CropToWindow(Vector4& shown, Vector4& uv) const;
    void AddRadial(Vector2 from, Vector2 to, float amount, bool invert, int corner);
    void AddTiledCell(size_t i, size_t j, Vector2 tile);

    // In ShapedFill.cpp.
    void ReflectionFill();
    void SlicedAdvancedFill();
    void SlicedFillShear();
    void SpringTiledFill();
    void ScreenSpaceFill();
    void FilledSlicedFill();
    void FilledSlicedFillFull();
    void FilledSlicedFillFullVertical();

    // The nine parts: four lines each way, in the widget, in the texture, and as fractions of the widget.
    struct Grid {
        std::array<Vector2, 4> places, uvs, parts;
        bool IsEmpty(size_t i, size_t j) const {
            return !(places[i].x < places[i + 1].x && places[j].y < places[j + 1].y);
        }
    };
    Grid MakeGrid() const;
    Grid WithParts(Grid grid) const;
    void AddCell(const Grid& grid, size_t i, size_t j);
    void AddShadedCell(const Grid& grid, size_t i, size_t j);
    Vector2 Sheared(Vector2 place, Vector2 part) const;                // apart towards the top
    Vector2 SlicedSheared(const Grid& grid, size_t i, size_t j) const; // sideways
    Color32 ShadeAt(Vector2 part) const;
    Color32 Faded(float part) const;

    void Add(const Quad& places, const Quad& uvs);
    static Quad Corners(Vector4 area);

    const UISprite& sprite;
    const AtlasSprite& record;
    Geometry& out;
    std::shared_ptr<Texture> texture;
    Vector4 area;         // left, bottom, right, top; so are the next three
    Vector4 border;       // in units
    Vector4 outer, inner; // texture coordinates; mirrored ones run backwards
    Vector2 tile;         // the inner picture in units
    Color32 color;
};

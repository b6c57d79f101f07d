/*
 * Turns one sprite into coloured quads appended to a Geometry. The constructor works out once what
 * the builders share: the sprite's rectangle, its border, the texture coordinates with and without
 * that border, the size of one tile and the colour. Run then picks one builder by the sprite's
 * type; sliced and advanced sprites without a border fall back on the simple one. Rectangles are
 * held as left, bottom, right, top, and quads run clockwise from the bottom left, in places and
 * texture coordinates alike, so that corners pair up by index.
 */
#include "ui/widgets/SpriteFill.h"

#include "engine/core/SceneObject.h"
#include "engine/render/Texture.h"

#include <cmath>
#include <numbers>

namespace {

// Smaller fractions draw nothing, in the straight fills as in the radial ones.
constexpr float leastFill = 0.001f;
constexpr size_t mostVertices = 40'000; // a mistaken tile size must not stop the game

// Calls `add` for one tile after another: its start, its end, and how much of it is left.
template<class AddTile> void ForTiles(float from, float to, float length, AddTile&& add) {
    // Negated so that a NaN is turned away too; with zero or a negative length the loop would
    // never reach its end.
    if (!(length > 0)) return;
    for (float start = from; start < to; start += length) {
        // The last tile is cut short: from 0 to 100 in steps of 40 it runs from 80 to 100 and is
        // told 0.5.
        const float end = std::min(start + length, to);
        if (!add(start, end, (end - start) / length)) return;
    }
}

// Moves the corners of a quad so that its edge from one corner sweeps over an angle.
void SweepQuad(std::array<Vector2, 4>& q, float cosine, float sine, bool invert, int corner) {
    // Copies, because the references below move the corner that `to` is read from.
    const Vector2 from = q[corner], to = q[(corner + 2) % 4];
    Vector2 &next = q[(corner + 1) % 4], &across = q[(corner + 2) % 4], &last = q[(corner + 3) % 4];
    const bool isSteep = sine > cosine, isFlat = cosine > sine;
    // Up to 45 degrees the ray from the pivot leaves through the far upright side, beyond that
    // through the far level one. In a unit quad round corner 0, 30 degrees give x = 1 and y =
    // 0.577, and 60 degrees give x = 0.577 and y = 1. Dividing by the larger of the two rules out
    // a division by zero.
    const float x = Lerp(from.x, to.x, isSteep ? cosine / sine : 1);
    const float y = Lerp(from.y, to.y, isFlat ? sine / cosine : 1);
    if (corner % 2) {
        if (invert) {
            if (isSteep) next.x = across.x = x;
            next.y = y;
        } else {
            if (isFlat) across.y = last.y = y;
            last.x = x;
        }
    } else if (invert) {
        if (isSteep) across.x = last.x = x;
        last.y = y;
    } else {
        // A flat ray puts two corners on the same point, which leaves a triangle; a steep one
        // keeps four corners.
        if (isFlat) next.y = across.y = y;
        next.x = x;
    }
}

// False when nothing of the quad is left.
bool RadialCut(std::array<Vector2, 4>& places, std::array<Vector2, 4>& uvs, float fill, bool invert,
               int corner) {
    if (fill < leastFill) return false;
    // From an odd corner the angle opens in the other turning sense, so the side that is kept
    // changes. This has to come before the test for a full quad, which holds for the uninverted
    // case only.
    if (corner % 2) invert = !invert;
    if (!invert && fill > 0.999f) return true;
    // The fill is a share of the quarter turn, not of the surface: a third gives 30 degrees, or 60
    // when inverted, where the part beyond the ray is kept.
    const float angle = (invert ? 1 - Clamp01(fill) : Clamp01(fill)) * std::numbers::pi_v<float> / 2;
    SweepQuad(places, std::cos(angle), std::sin(angle), invert, corner);
    SweepQuad(uvs, std::cos(angle), std::sin(angle), invert, corner);
    return true;
}

} // namespace

SpriteFill::SpriteFill(const UISprite& sprite, const AtlasSprite& record, Geometry& geometry)
    : sprite(sprite), record(record), out(geometry), texture(sprite.MainTexture()),
      area(sprite.DrawingDimensions()), border(sprite.Border() * sprite.PixelSize()),
      color(sprite.VertexColor(sprite.atlas->IsPremultiplied())) {
    // In a bar that is lower than its round ends they shrink, all alike.
    const auto room = [](float length, float ends) { return ends > length ? length / ends : 1; };
    // One factor for both directions keeps the corners in proportion: if a bar is 20 high and its
    // top and bottom borders add up to 40, the whole border is halved.
    border = border *
             std::min(room(area.z - area.x, border.x + border.z), room(area.w - area.y, border.y + border.w));
    // A positive change moves every side of the sampled rectangle inwards, so width and height
    // lose it twice.
    const Vector2 cut = sprite.sizeChange;
    const auto coordinates = [&](const AtlasSprite::Sides& sides) {
        const auto f = [](int pixels) { return static_cast<float>(pixels); };
        const Rect r =
            sprite.atlas->ToCoordinates(f(record.x + sides.left) + cut.x, f(record.y + sides.top) + cut.y,
                                        f(record.width - sides.left - sides.right) - 2 * cut.x,
                                        f(record.height - sides.top - sides.bottom) - 2 * cut.y);
        Vector4 uv{r.x, r.y, r.xMax(), r.yMax()};
        const UISprite::UVType turn = sprite.uvType;
        // Mirroring swaps the two ends of an axis, so a difference between them can be negative;
        // hence the fabs for the tile below.
        if (turn == UISprite::UVType::SwapX || turn == UISprite::UVType::SwapXY) std::swap(uv.x, uv.z);
        if (turn == UISprite::UVType::SwapY || turn == UISprite::UVType::SwapXY) std::swap(uv.y, uv.w);
        return uv;
    };
    outer = coordinates({});
    inner = coordinates(record.border);
    // Without a texture the tile keeps its default, and TiledFill and AdvancedFill return before
    // using it.
    if (texture)
        tile = Vector2{std::fabs(inner.z - inner.x) * static_cast<float>(texture->Width()),
                       std::fabs(inner.w - inner.y) * static_cast<float>(texture->Height())} *
               sprite.PixelSize();
}

void SpriteFill::Run() {
    switch (sprite.type) {
    case Type::Simple:
        return SimpleFill();
    case Type::Sliced:
        return SlicedFill();
    case Type::Tiled:
        return TiledFill();
    case Type::Filled:
        return FilledFill();
    case Type::Advanced:
        return AdvancedFill();
    case Type::Reflection:
        return ReflectionFill();
    case Type::SlicedAdvanced:
        return SlicedAdvancedFill();
    case Type::SlicedShear:
        return SlicedFillShear();
    case Type::Spring:
        return SpringTiledFill();
    case Type::Circle:
        return AddDisc(out, area, outer, color);
    case Type::ScreenSpace:
        return ScreenSpaceFill();
    }
}

SpriteFill::Quad SpriteFill::Corners(Vector4 a) { return {{{a.x, a.y}, {a.x, a.w}, {a.z, a.w}, {a.z, a.y}}}; }

void SpriteFill::Add(const Quad& places, const Quad& uvs) {
    for (size_t i = 0; i < places.size(); i++)
        out.Add({places[i].x, places[i].y, 0}, uvs[i], color);
}

SpriteFill::Grid SpriteFill::MakeGrid() const {
    Grid grid;
    grid.places = {{{area.x, area.y},
                    {area.x + border.x, area.y + border.y},
                    {area.z - border.z, area.w - border.w},
                    {area.z, area.w}}};
    grid.uvs = {{{outer.x, outer.y}, {inner.x, inner.y}, {inner.z, inner.w}, {outer.z, outer.w}}};
    return grid;
}

void SpriteFill::AddCell(const Grid& grid, size_t i, size_t j) {
    const auto& p = grid.places;
    const auto& t = grid.uvs;
    out.AddQuad({p[i].x, p[j].y}, {p[i + 1].x, p[j + 1].y}, {t[i].x, t[j].y}, {t[i + 1].x, t[j + 1].y},
                color);
}

void SpriteFill::SimpleFill() {
    Vector4 shown = area, uv = outer;
    if (sprite.windowWidget) CropToWindow(shown, uv);
    Quad uvs = Corners(uv);
    // Every corner takes the coordinates of the next one, so the picture's top edge comes to lie
    // along the left side.
    if (sprite.uvType == UISprite::UVType::Rotate270) uvs = {uvs[1], uvs[2], uvs[3], uvs[0]};
    Add(Corners(shown), uvs);
}

void SpriteFill::CropToWindow(Vector4& shown, Vector4& uv) const {
    const Widget& window = *sprite.windowWidget;
    const SceneObject* parent = sprite.Owner().Parent();
    // The window's position is brought into the space of the sprite's parent, then the sprite's
    // own place is taken off. The opening is only shifted by the result, so window and sprite have
    // to agree in scale and rotation.
    Vector3 way = window.GetTransform().Position();
    if (parent) way = parent->transform.PointToLocal(way);
    way -= sprite.GetTransform().LocalPosition();
    const Vector4 whole = shown, wholeUv = uv, opening = window.DrawingDimensions();
    shown = {std::max(whole.x, opening.x + way.x), std::max(whole.y, opening.y + way.y),
             std::min(whole.z, opening.z + way.x), std::min(whole.w, opening.w + way.y)};
    if (shown.x > shown.z) shown.z = shown.x; // wholly outside: nothing, not the picture turned over
    if (shown.y > shown.w) shown.w = shown.y;
    // The texture is cut by the same fractions as the rectangle: a sprite from 0 to 100 seen
    // through an opening from 25 to 75 keeps the texture from 0.25 to 0.75.
    uv = {Lerp(wholeUv.x, wholeUv.z, InverseLerp(whole.x, whole.z, shown.x)),
          Lerp(wholeUv.y, wholeUv.w, InverseLerp(whole.y, whole.w, shown.y)),
          Lerp(wholeUv.x, wholeUv.z, InverseLerp(whole.x, whole.z, shown.z)),
          Lerp(wholeUv.y, wholeUv.w, InverseLerp(whole.y, whole.w, shown.w))};
}

void SpriteFill::SlicedFill() {
    if (!record.HasBorder()) return SimpleFill();
    const Grid grid = MakeGrid();
    for (size_t i = 0; i < 3; i++)
        for (size_t j = 0; j < 3; j++)
            if (i != 1 || j != 1 || sprite.FillsCenter()) AddCell(grid, i, j);
}

void SpriteFill::TiledFill() {
    if (!texture) return;
    const TileType kind = sprite.tileType;
    // A direction that is not tiled takes the whole side as its length, which gives one stretched
    // tile.
    const float width = kind == TileType::TileY || kind == TileType::TileNone ? area.z - area.x : tile.x;
    const float height = kind == TileType::TileX || kind == TileType::TileNone ? area.w - area.y : tile.y;
    if (!(width > 0 && height > 0)) return;
    const Vector2 shear = sprite.shear;

    // The first row may begin inside the picture.
    const float phase = sprite.tileOffset == 0 ? 0 : Clamp01(1 - sprite.tileOffset);
    // The offset is the share of the picture that the first row shows: at 0.25 the row is a
    // quarter of a tile high and begins three quarters up the picture. At 0, or from 1 on, it is a
    // whole tile.
    float start = Lerp(inner.y, inner.w, phase), rowHeight = height * (1 - phase);
    for (float y = area.y; y < area.w;) {
        // True after every row, and at once when a negative offset has left the first row no
        // height: a whole tile follows, from the lower edge of the picture.
        if (rowHeight <= 0) rowHeight = height, start = inner.y;
        const float top = std::min(y + rowHeight, area.w);
        // A row cut off by the upper edge shows only its share: with 10 of 40 units left, the
        // lowest quarter.
        const float end = Lerp(start, inner.w, (top - y) / rowHeight);
        ForTiles(area.x, area.z, width, [&](float left, float right, float part) {
            const float u = Lerp(inner.x, inner.z, part);
            // shear.x pushes the upper corners sideways, shear.y lifts the left ones.
            Add({{{left, y + shear.y}, {left + shear.x, top + shear.y}, {right + shear.x, top}, {right, y}}},
                {{{inner.x, start}, {inner.x, end}, {u, end}, {u, start}}});
            return out.positions.size() < mostVertices;
        });
        // The false returned above ends one row only, so the limit is tested again for the rows.
        if (out.positions.size() >= mostVertices) return;
        y += rowHeight;
        rowHeight = 0;
    }
}

void SpriteFill::FilledFill() {
    using Direction = UISprite::FillDirection;
    const Direction direction = sprite.fillDirection;
    // These three are handed on before the amount is looked at, so an empty or full amount is left
    // to them.
    if (direction == Direction::VerticalSlicedFull) return FilledSlicedFillFullVertical();
    if (direction == Direction::HorizontalSlicedFull) return FilledSlicedFillFull();
    if (direction == Direction::HorizontalSliced) return FilledSlicedFill();

    const float amount = sprite.fillAmount;
    const bool invert = sprite.invert;
    if (amount < leastFill) return;
    // A radial fill of 1 or more comes here too; neither cut applies to it, so it gives the whole
    // quad.
    if (direction == Direction::Horizontal || direction == Direction::Vertical || amount >= 1) {
        Vector4 shown = area, uv = outer;
        // From 0 to 200 an amount of 0.25 leaves 0 to 50, or 150 to 200 when inverted. Places and
        // texture are cut alike, so the picture is uncovered, not squeezed.
        const auto cut = [&](float& low, float& high) {
            (invert ? low : high) = invert ? high - (high - low) * amount : low + (high - low) * amount;
        };
        if (direction == Direction::Horizontal) cut(shown.x, shown.z), cut(uv.x, uv.z);
        if (direction == Direction::Vertical) cut(shown.y, shown.w), cut(uv.y, uv.w);
        Quad places = Corners(shown), uvs = Corners(uv);
        if (direction == Direction::Horizontal && sprite.shear.x != 0) { // the right edge leans
            // Half of the shear goes to the upper corner and half to the lower one, so the middle
            // of the edge stays where the amount puts it. `part` is the same distance in the
            // texture.
            const float lean = sprite.shear.x / 2, part = lean / (area.z - area.x) * (outer.z - outer.x);
            places[2].x += lean, places[3].x -= lean;
            uvs[2].x += part, uvs[3].x -= part;
        }
        return Add(places, uvs);
    }
    if (direction == Direction::Radial90) return AddRadial({0, 0}, {1, 1}, amount, invert, 0);
    if (direction == Direction::Radial180) {
        for (int side = 0; side < 2; side++) {
            const float x = static_cast<float>(side) / 2;
            // How many halves fill up earlier. At 0.75 the left half gets 1 and the right one 0.5,
            // and inverted the other way round. Both turn about the middle of the bottom edge,
            // which is corner 3 of the left half and corner 0 of the right.
            const int before = invert ? 1 - side : side;
            AddRadial({x, 0}, {x + 0.5f, 1}, Clamp01(amount * 2 - static_cast<float>(before)), !invert,
                      (side + 3) % 4);
        }
        return;
    }
    for (int quarter = 0; quarter < 4; quarter++) { // clockwise from the bottom left
        const int corner = (quarter + 2) % 4;
        const float x = quarter < 2 ? 0 : 0.5f, y = quarter == 1 || quarter == 2 ? 0.5f : 0;
        // The quarters turn about the centre and fill from the top, leftwards, or rightwards when
        // inverted. At 0.625 the product is 2.5: top left and bottom left are full, bottom right
        // is half full and top right stays empty.
        const int before = invert ? corner : 3 - corner;
        AddRadial({x, y}, {x + 0.5f, y + 0.5f}, Clamp01(amount * 4 - static_cast<float>(before)), invert,
                  corner);
    }
}

// The part of the sprite between two fractions of it, cut round one of that part's corners.
void SpriteFill::AddRadial(Vector2 from, Vector2 to, float amount, bool invert, int corner) {
    const auto part = [&](Vector4 whole) {
        return Corners({Lerp(whole.x, whole.z, from.x), Lerp(whole.y, whole.w, from.y),
                        Lerp(whole.x, whole.z, to.x), Lerp(whole.y, whole.w, to.y)});
    };
    Quad places = part(area), uvs = part(outer);
    if (RadialCut(places, uvs, amount, invert, corner)) Add(places, uvs);
}

void SpriteFill::AdvancedFill() {
    if (!record.HasBorder()) return SimpleFill();
    if (!texture) return;
    const Grid grid = MakeGrid();
    // By column, then by row from the bottom. The corners are always sliced, and a cell that is
    // neither Sliced nor Tiled is left out.
    const AdvancedType kinds[3][3] = {{AdvancedType::Sliced, sprite.leftType, AdvancedType::Sliced},
                                      {sprite.bottomType, sprite.centerType, sprite.topType},
                                      {AdvancedType::Sliced, sprite.rightType, AdvancedType::Sliced}};
    // Tiles of at least one unit keep their number in step with the sprite's size.
    const Vector2 length{std::max(tile.x, 1.0f), std::max(tile.y, 1.0f)};
    for (size_t i = 0; i < 3; i++)
        for (size_t j = 0; j < 3; j++) {
            if (kinds[i][j] == AdvancedType::Sliced) AddCell(grid, i, j);
            if (kinds[i][j] == AdvancedType::Tiled) AddTiledCell(i, j, length);
        }
}

// Edges are tiled along themselves only.
void SpriteFill::AddTiledCell(size_t i, size_t j, Vector2 length) {
    const Grid grid = MakeGrid();
    const auto &p = grid.places, &t = grid.uvs;
    // A side without a border gets the length 0 here, for which ForTiles makes no call.
    if (i != 1) length.x = p[i + 1].x - p[i].x;
    if (j != 1) length.y = p[j + 1].y - p[j].y;
    ForTiles(p[j].y, p[j + 1].y, length.y, [&](float bottom, float top, float rowPart) {
        ForTiles(p[i].x, p[i + 1].x, length.x, [&](float left, float right, float part) {
            out.AddQuad({left, bottom}, {right, top}, {t[i].x, t[j].y},
                        {Lerp(t[i].x, t[i + 1].x, part), Lerp(t[j].y, t[j + 1].y, rowPart)}, color);
            return out.positions.size() < mostVertices;
        });
        return out.positions.size() < mostVertices;
    });
}

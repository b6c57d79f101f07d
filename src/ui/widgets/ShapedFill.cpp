// The kinds of sprites that bend, slant or shade, and the bars with whole ends.

#include "engine/core/SceneObject.h"
#include "engine/render/Texture.h"
#include "engine/widgets/InterfaceRoot.h"
#include "ui/widgets/SpriteFill.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int mostRows = 1000; // a mistaken tile size must not stop the game
constexpr int discCorners = 32;

// Built once, at the first call, in a square from 0 to 1: point 0 is (1, 0.5), point 8 is (0.5,
// 1), and so on round.
const std::array<Vector2, discCorners>& CircleCoordinates() {
    static const auto points = [] {
        std::array<Vector2, discCorners> made;
        for (int i = 0; i < discCorners; i++) {
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / discCorners;
            made[i] = {0.5f + 0.5f * std::cos(angle), 0.5f + 0.5f * std::sin(angle)};
        }
        return made;
    }();
    return points;
}

// An area holds left, bottom, right and top in x, y, z and w; part (0, 0) is its lower left
// corner.
Vector2 PointIn(Vector4 area, Vector2 part) {
    return {Lerp(area.x, area.z, part.x), Lerp(area.y, area.w, part.y)};
}

} // namespace

void SpriteFill::AddDisc(Geometry& geometry, Vector4 area, Vector4 uv, Color32 color) {
    // Four triangles fill three quads: the first quad holds triangle one and an empty half, the
    // second holds two and three, the third three and four. The number of corners must therefore
    // stay a multiple of four.
    const auto& circle = CircleCoordinates();
    const auto add = [&](Vector2 part) {
        const Vector2 place = PointIn(area, part);
        geometry.Add({place.x, place.y, 0}, PointIn(uv, part), color);
    };
    // Triangles in a list that is read as quads: one in four is drawn twice over, and none is missing.
    for (size_t i = 0; i < circle.size(); i++) {
        add({0.5f, 0.5f});
        add(circle[(i + 1) % circle.size()]);
        add(circle[i]);
    }
}

Color32 SpriteFill::Faded(float part) const {
    const auto channel = [&](uint8_t value) {
        return static_cast<uint8_t>(std::lround(static_cast<float>(value) * part));
    };
    if (!sprite.atlas->IsPremultiplied()) return {color.r, color.g, color.b, channel(color.a)};
    return {channel(color.r), channel(color.g), channel(color.b), channel(color.a)};
}

void SpriteFill::ReflectionFill() {
    Add(Corners(area), Corners(outer));
    // The corners just added run lower left, upper left, upper right, lower right, so the lower
    // ones are fourth and first from the end.
    for (const size_t fromEnd : {4, 1}) // the two lower ones
        out.colors[out.colors.size() - fromEnd] = Faded(0);
}

// The picture lies over the whole screen; the widget is a hole through which it is seen.
void SpriteFill::ScreenSpaceFill() {
    const auto* root = sprite.GetAbove<InterfaceRoot>();
    if (!root) return;
    const Vector2 screen{root->Width(), root->Height()};
    // Goes from the widget through the world into the root's space, whose origin is the middle of
    // the screen, hence the added half: on a screen 1000 wide, x = -250 reads the picture at 0.25.
    const auto coordinate = [&](float x, float y) {
        const Vector3 place =
            root->GetTransform().PointToLocal(sprite.GetTransform().PointToWorld({x, y, 0}));
        return PointIn(outer, {place.x / screen.x + 0.5f, place.y / screen.y + 0.5f});
    };
    const Vector2 low = coordinate(area.x, area.y), high = coordinate(area.z, area.w);
    Add(Corners(area), Corners({low.x, low.y, high.x, high.y}));
}

// ---- Shading and shear ----

SpriteFill::Grid SpriteFill::WithParts(Grid grid) const {
    // Entry i pairs column i's x with row i's y, two independent values. They are fractions of the
    // whole area, so they must be taken anew whenever the places change.
    for (size_t i = 0; i < 4; i++)
        grid.parts[i] = {InverseLerp(area.x, area.z, grid.places[i].x),
                         InverseLerp(area.y, area.w, grid.places[i].y)};
    return grid;
}

Color32 SpriteFill::ShadeAt(Vector2 part) const {
    const Color top = Lerp(sprite.colorTL, sprite.colorTR, part.x);
    const Color bottom = Lerp(sprite.colorBL, sprite.colorBR, part.x);
    const Color own = sprite.GetColor();
    Color shade = Lerp(bottom, top, part.y) * own.WithAlpha(sprite.FinalAlpha());
    // Colours are multiplied by the alpha after the blending and tinting, and just for an atlas
    // that expects it; at alpha 1 it would change nothing.
    if (sprite.atlas->IsPremultiplied() && shade.a != 1) shade = (shade * shade.a).WithAlpha(shade.a);
    return shade.ToBytes();
}

Vector2 SpriteFill::Sheared(Vector2 place, Vector2 part) const {
    // The bottom stays and the top spreads to both sides: with shear.x = 10 the upper left corner
    // moves by -10 and the upper right one by 10.
    return {place.x + (part.x < 0.5f ? -sprite.shear.x : sprite.shear.x) * part.y, place.y};
}

Vector2 SpriteFill::SlicedSheared(const Grid& grid, size_t i, size_t j) const {
    const Vector2 edges = sprite.leftRightShear();
    // The shift blends from the left edge's to the right edge's and grows with the height: with
    // edges 10 and 30, a point halfway across moves by 20 at the top.
    return {grid.places[i].x + Lerp(edges.x, edges.y, grid.parts[i].x) * grid.parts[j].y, grid.places[j].y};
}

void SpriteFill::AddShadedCell(const Grid& grid, size_t i, size_t j) {
    const auto add = [&](size_t column, size_t row) {
        Vector2 part{grid.parts[column].x, grid.parts[row].y};
        // The shade is taken before part.x may change, as only the shear needs the other side:
        // Sheared counts 0.5 as right and would carry column 1 along with the right end.
        const Color32 shade = ShadeAt(part);
        if (part.x == 0.5f && column < 2) part.x = 0; // a bar of two ends opens in its middle
        const Vector2 place = Sheared({grid.places[column].x, grid.places[row].y}, part);
        out.Add({place.x, place.y, 0}, {grid.uvs[column].x, grid.uvs[row].y}, shade);
    };
    add(i, j), add(i, j + 1), add(i + 1, j + 1), add(i + 1, j);
}

void SpriteFill::SlicedFillShear() {
    if (!record.HasBorder()) return SimpleFill();
    const Grid grid = WithParts(MakeGrid());
    for (size_t i = 0; i < 3; i++)
        for (size_t j = 0; j < 3; j++) {
            if (i == 1 && j == 1 && !sprite.FillsCenter()) continue;
            const auto &low = grid.uvs[i], &high = grid.uvs[i + 1];
            // Neighbouring cells compute their common corners from the same grid entries, so no
            // gaps open between them.
            Add({SlicedSheared(grid, i, j), SlicedSheared(grid, i, j + 1), SlicedSheared(grid, i + 1, j + 1),
                 SlicedSheared(grid, i + 1, j)},
                Corners({low.x, grid.uvs[j].y, high.x, grid.uvs[j + 1].y}));
        }
}

void SpriteFill::SlicedAdvancedFill() {
    if (!texture) return;
    Grid grid = MakeGrid();
    if (!sprite.fillBorder) {
        // Without a border the inner lines move out to the edges, and the centre cell covers the
        // whole area.
        grid.places[1] = grid.places[0];
        grid.places[2] = grid.places[3];
    }
    grid = WithParts(grid);
    for (size_t i = 0; i < 3; i++)
        for (size_t j = 0; j < 3; j++) {
            const bool isCenter = i == 1 && j == 1;
            if (isCenter ? !sprite.FillsCenter() : !sprite.fillBorder) continue;
            // TileBoth repeats every cell that is drawn, TileY the centre alone.
            const bool isTiled =
                sprite.tileType == TileType::TileBoth || (isCenter && sprite.tileType == TileType::TileY);
            if (!isTiled) {
                AddShadedCell(grid, i, j);
                continue;
            }
            // Upwards, the whole picture in each row; the last one is squeezed.
            const float top = grid.places[j + 1].y;
            Grid row = grid;
            float y = grid.places[j].y;
            // A cell from 0 to 25 with a tile of 10 gets rows 0 to 10, 10 to 20 and 20 to 25.
            // WithParts runs for each row, so that shade and shear go on over the whole height
            // instead of starting again.
            for (int count = 0; y < top && tile.y > 0 && count < mostRows; count++, y += tile.y) {
                row.places[j].y = y;
                row.places[j + 1].y = std::min(y + tile.y, top);
                AddShadedCell(WithParts(row), i, j);
            }
        }
}

// ---- The rubber band ----

void SpriteFill::SpringTiledFill() {
    if (!texture) return;
    // A height of 300 with 4 times gives rows of 75. The lower limit of 1 also keeps a count of 0
    // from dividing.
    const float length = sprite.tileType == TileType::TileNumberOfTimes
                             ? static_cast<float>(sprite.Height()) / std::max(1.0f, sprite.tileTimesY)
                             : tile.y;
    if (!(length > 0)) return;
    const int segments = std::max(3, sprite.springSegmentation);
    const float fadeHeight = static_cast<float>(sprite.springFadeOutHeight), fadeStart = area.w - fadeHeight;

    // Its left and right edge at a fraction of the height.
    const auto edges = [&](float part) {
        // Half of what the scale leaves out goes off each side: at scale 0.6 each edge moves in by
        // 0.2 of the width.
        const float narrower = (1 - Lerp(sprite.bottomSpringScale, sprite.topSpringScale, part)) * 0.5f;
        const float left = Lerp(area.x, area.z, narrower), right = Lerp(area.z, area.x, narrower);
        // The bow is 0 at both ends and 0.49 in the middle. Being less than half, it leaves 0.02
        // of the width between the edges at strength 1, so they do not cross.
        const float bow = 0.49f * std::sin(std::numbers::pi_v<float> * (part > 0.5f ? 1 - part : part));
        return Vector2{Lerp(left, Lerp(left, right, sprite.springStrength), bow),
                       Lerp(right, Lerp(right, left, sprite.springStrength), bow)};
    };
    const auto fade = [&](float y) { return Faded(InverseLerp(area.w, fadeStart, y)); };

    // The phase is where in the picture the next row begins, and it is carried from segment to
    // segment. An offset of 0.25 starts at 0.75, so that the last quarter comes first.
    float phase = sprite.tileOffset == 0 ? 0 : 1 - sprite.tileOffset;
    int rows = 0;
    for (int segment = 0; segment < segments; segment++) {
        const float from = static_cast<float>(segment) / static_cast<float>(segments);
        const float to = static_cast<float>(segment + 1) / static_cast<float>(segments);
        const float bottom = Lerp(area.y, area.w, from), end = Lerp(area.y, area.w, to);
        const Vector2 low = edges(from), high = edges(to);
        for (float y = bottom; y < end && rows < mostRows; rows++) {
            phase -= std::floor(phase);
            // A row ends with the picture or with the segment, whichever comes first. With length
            // 100 and phase 0.75, a segment 60 high gets rows of 25 and 35, and the next one goes
            // on at phase 0.35.
            const float height = std::min(length * (1 - phase), end - y), top = y + height;
            if (!(top > y)) break; // less than a float can tell
            const float v0 = Lerp(inner.y, inner.w, phase);
            phase += height / length;
            const float v1 = Lerp(inner.y, inner.w, phase);
            // In these vectors x is the left edge and y the right one, both at the same height.
            // Edges are exact at the segments' borders and straight in between.
            const Vector2 a = Lerp(low, high, InverseLerp(bottom, end, y)),
                          b = Lerp(low, high, InverseLerp(bottom, end, top));
            Add({{{a.x, y}, {b.x, top}, {b.y, top}, {a.y, y}}}, Corners({inner.x, v0, inner.z, v1}));
            if (fadeHeight > 0 && top >= fadeStart) {
                // Colours 0 and 3 belong to the quad's lower corners, 1 and 2 to its upper ones.
                Color32* colors = &out.colors[out.colors.size() - 4];
                colors[0] = colors[3] = fade(y);
                colors[1] = colors[2] = fade(top);
            }
            y = top;
        }
    }
}

// ---- Bars with whole ends ----

void SpriteFill::FilledSlicedFill() {
    Grid grid = MakeGrid();
    // The bar is never shorter than both ends together: from 0 to 100 with borders of 10, fill 0
    // ends at 20 and fill 0.5 at 60. The right end slides along whole and the middle is squeezed.
    const float right = Lerp(area.x + border.x + border.z, area.z, sprite.fillAmount);
    grid.places[3].x = right;
    grid.places[2].x = right - border.z;
    for (size_t i = 0; i < 3; i++)
        for (size_t j = 0; j < 3; j++)
            AddCell(grid, i, j);
}

// What is uncovered of an end shows its own part of the picture; the middle always shows the whole,
// stretched.
void SpriteFill::FilledSlicedFillFull() {
    Grid grid = MakeGrid();
    auto &p = grid.places, &t = grid.uvs;
    const float leftEnd = area.x + border.x, rightEnd = area.z - border.z;
    if (sprite.invert) {
        const float cut = Lerp(area.z, area.x, sprite.fillAmount);
        p[0].x = cut;
        p[1].x = std::max(leftEnd, cut);
        p[2].x = std::max(rightEnd, cut);
        t[0].x = Lerp(outer.x, inner.x, InverseLerp(area.x, leftEnd, cut));
        // This is the middle's right edge too, but once the cut has passed rightEnd the middle has
        // no width and is skipped below.
        t[2].x = Lerp(inner.z, outer.z, InverseLerp(rightEnd, area.z, cut));
    } else {
        // From 0 to 100 with borders of 10, fill 0.05 cuts at 5: half of the left end shows, and
        // the other columns have no width. At 0.95 the middle is complete and half of the right
        // end shows.
        const float cut = Lerp(area.x, area.z, sprite.fillAmount);
        p[1].x = std::min(leftEnd, cut);
        p[2].x = std::min(rightEnd, cut);
        p[3].x = cut;
        t[1].x = Lerp(outer.x, inner.x, InverseLerp(area.x, leftEnd, cut));
        t[3].x = Lerp(inner.z, outer.z, InverseLerp(rightEnd, area.z, cut));
    }
    for (size_t i = 0; i < 3; i++)
        for (size_t j = 0; j < 3 && p[i].x < p[i + 1].x; j++)
            AddCell(grid, i, j);
}

// Every row shows what is uncovered of it, the middle one too.
void SpriteFill::FilledSlicedFillFullVertical() {
    Grid grid = MakeGrid();
    auto& p = grid.places;
    // Copied before the rows are clamped, since uvAt needs their full heights: in a middle row
    // from 10 to 90, a cut at 50 reads the picture halfway.
    const Grid whole = grid;
    const float from = sprite.invert ? Lerp(area.w, area.y, sprite.fillAmount) : area.y;
    const float to = sprite.invert ? area.w : Lerp(area.y, area.w, sprite.fillAmount);
    const auto uvAt = [&](float y, size_t row) {
        return Lerp(whole.uvs[row].y, whole.uvs[row + 1].y,
                    InverseLerp(whole.places[row].y, whole.places[row + 1].y, y));
    };
    for (size_t row = 0; row < 4; row++)
        p[row].y = Clamp(p[row].y, from, to);
    if (sprite.shear.x != 0) { // the ends keep their thickness along slanted sides
        const float height = area.w - area.y;
        // With height 40 and shear 30 the side is 50 long, so a border of 8 is drawn 10 wide.
        const float wider = std::hypot(height, sprite.shear.x) / std::fabs(height);
        p[1].x = area.x + border.x * wider;
        p[2].x = area.z - border.z * wider;
    }
    grid = WithParts(grid);
    for (size_t i = 0; i < 3; i++)
        for (size_t j = 0; j < 3; j++) {
            if (!(p[j].y < p[j + 1].y)) continue;
            // A copy for each cell keeps its changed picture rows out of its neighbours, which
            // share these grid lines.
            Grid row = grid;
            row.uvs[j].y = uvAt(p[j].y, j);
            row.uvs[j + 1].y = uvAt(p[j + 1].y, j);
            AddShadedCell(row, i, j);
        }
}

// What stands in the career's land, built from a few flat faces each. The front looks to -z, where the
// camera comes from. A vertex's first texture coordinate says how much it shines by itself.

#include "base/Color.h"
#include "base/MathEx.h"
#include "base/Quaternion.h"
#include "engine/render/BuiltMesh.h"
#include "engine/render/Shapes.h"

#include <array>
#include <cmath>
#include <initializer_list>
#include <span>

namespace {

// AddFace writes `glow` into the first texture coordinate of each vertex, from 0 for none to 1 for
// the amber glass.
struct Paint {
    Color32 color;
    float glow = 0;
};
// The parsed colour is dereferenced without a check, so the string must be a valid one.
constexpr Paint Hex(std::string_view hex, float glow = 0) { return {Color::FromHex(hex)->ToBytes(), glow}; }

constexpr Paint wood = Hex("#7a5238"), darkWood = Hex("#4c3324"), plaster = Hex("#e8cfa8"),
                stone = Hex("#8c8a8e"), slate = Hex("#4a4f63"), brick = Hex("#a4573f"),
                leaves = Hex("#3f7a48"), needles = Hex("#2f5e50"), snow = Hex("#dfe8f2"),
                iron = Hex("#33363f"), ivory = Hex("#efe6d2"), cloth = Hex("#ffffff"),
                amber = Hex("#ffc45c", 1), window = Hex("#ffb84d", 0.95f);

// A flat piece with its corners in order, either way round.
void AddFace(Mesh& mesh, std::span<const Vector3> corners, Vector3 outwards, Paint paint) {
    // The first three corners give the normal for the whole face, so they must not lie on one line
    // and the rest must lie in their plane.
    Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
    // `outwards` needs only the rough direction. If the normal points against it, both the normal
    // and the winding below are turned, which is why callers may list corners either way round.
    const bool isTurned = Dot(normal, outwards) < 0;
    if (isTurned) normal = -normal;
    // Each face gets vertices of its own, even where it meets another, so that edges stay hard and
    // colours don't run into each other.
    const auto first = static_cast<uint32_t>(mesh.vertices.size());
    for (const Vector3 corner : corners) {
        mesh.vertices.push_back(corner);
        mesh.normals.push_back(normal);
        mesh.uv.push_back({paint.glow, 0});
        mesh.colors.push_back(paint.color);
    }
    // A fan from the first corner, so the outline must be convex. Four corners give (0, 1, 2) and
    // (0, 2, 3), or (0, 2, 1) and (0, 3, 2) when turned.
    for (uint32_t i = 2; i < corners.size(); i++)
        mesh.triangles.insert(mesh.triangles.end(),
                              {first, first + (isTurned ? i : i - 1), first + (isTurned ? i - 1 : i)});
}
void AddFace(Mesh& mesh, std::initializer_list<Vector3> corners, Vector3 outwards, Paint paint) {
    AddFace(mesh, std::span(corners.begin(), corners.size()), outwards, paint);
}

// Standing on `foot`, the middle of its lower side.
void AddBox(Mesh& mesh, Vector3 foot, Vector3 size, Paint paint) {
    // `a` is the corner with the lowest coordinates and `b` the one with the highest.
    const Vector3 a{foot.x - size.x / 2, foot.y, foot.z - size.z / 2},
        b{a.x + size.x, a.y + size.y, a.z + size.z};
    // A top and four sides are made, but no underside: a box raised off the ground is open from
    // below.
    AddFace(mesh, {{a.x, b.y, a.z}, {a.x, b.y, b.z}, {b.x, b.y, b.z}, {b.x, b.y, a.z}}, Axis::up, paint);
    // z - foot.z is negative for the front and positive for the back, so the same expression
    // points outwards for both. The x sides below do likewise.
    for (const float z : {a.z, b.z})
        AddFace(mesh, {{a.x, a.y, z}, {a.x, b.y, z}, {b.x, b.y, z}, {b.x, a.y, z}}, {0, 0, z - foot.z},
                paint);
    for (const float x : {a.x, b.x})
        AddFace(mesh, {{x, a.y, a.z}, {x, b.y, a.z}, {x, b.y, b.z}, {x, a.y, b.z}}, {x - foot.x, 0, 0},
                paint);
}

// Round its middle line, from a profile of (radius, height) upwards.
void AddRound(Mesh& mesh, Vector3 foot, std::initializer_list<Vector2> profile, int sides, Paint paint) {
    // The half step turns the shape so that flat sides, not corners, face the axes. With 4 sides
    // the first corner is at 45 degrees, which lines the clock tower's roof up with its square
    // walls.
    const auto at = [&](Vector2 p, int side) {
        const float angle = (static_cast<float>(side) + 0.5f) * 2 * MathEx::pi / static_cast<float>(sides);
        return foot + Vector3{p.x * std::sin(angle), p.y, p.x * std::cos(angle)};
    };
    // Each pair of neighbouring profile points makes one band of faces. The profile needs at least
    // one point for this loop to end, and two to draw anything.
    for (const Vector2* p = profile.begin(); p + 1 != profile.end(); p++)
        for (int side = 0; side < sides; side++) {
            const Vector3 a = at(p[0], side), b = at(p[0], side + 1), c = at(p[1], side + 1),
                          d = at(p[1], side);
            // A point on the axis that the band's faces look away from. It moves down where the
            // band narrows and up where it widens, so nearly flat lids get a clear direction too.
            // For the clock tower's roof it is 0.6 - 0.85 = -0.25, below the cone, so its faces
            // look up and out.
            const Vector3 middle = foot + Vector3{0, (p[0].y + p[1].y) / 2 - (p[0].x - p[1].x), 0};
            // At radius 0 two corners fall together, so a triangle is made instead. With four
            // corners and p[0] at radius 0, `a` and `b` would be equal and the normal would have
            // no length.
            if (p[1].x == 0)
                AddFace(mesh, {a, b, c}, (a + b + c) * (1 / 3.0f) - middle, paint);
            else if (p[0].x == 0)
                AddFace(mesh, {a, c, d}, (a + c + d) * (1 / 3.0f) - middle, paint);
            else
                AddFace(mesh, {a, b, c, d}, (a + c) * 0.5f - middle, paint);
        }
}

// A roof with its ridge along x, a little wider than the walls below it.
void AddRoof(Mesh& mesh, Vector3 foot, Vector3 size, Paint paint, Paint walls) {
    // The eaves reach 0.12 past the walls, and `drop` carries the slope on for that distance, so
    // the roof still meets the top edge of the wall. For the house it is 0.12 * 0.6 / 0.5 = 0.144
    // below that edge.
    const float x = size.x / 2 + 0.08f, z = size.z / 2 + 0.12f, drop = 0.12f * size.y / (size.z / 2);
    const Vector3 left = foot + Vector3{-x, size.y, 0}, right = foot + Vector3{x, size.y, 0};
    for (const float side : {-1.0f, 1.0f}) {
        AddFace(mesh, {left, right, foot + Vector3{x, -drop, side * z}, foot + Vector3{-x, -drop, side * z}},
                {0, 1, side}, paint);
        // The gable closes the triangle between wall and ridge. It keeps the wall's own width, so
        // the roof stands 0.08 out over it.
        AddFace(mesh,
                {foot + Vector3{side * size.x / 2, 0, -size.z / 2},
                 foot + Vector3{side * size.x / 2, 0, size.z / 2},
                 foot + Vector3{side * size.x / 2, size.y, 0}},
                {side, 0, 0}, walls);
    }
}

// Rows of lit windows on the front, and some at the sides.
void AddWindows(Mesh& mesh, Vector3 foot, Vector3 size, int columns, int rows) {
    const float wide = size.x / static_cast<float>(columns), high = size.y / static_cast<float>(rows);
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++) {
            // The pattern is fixed, so a house looks the same each time it is built. In three rows
            // of three only the second row's third window is dark: 5 + 6 = 11, and 11 % 7 is 4. A
            // single row of three or five stays fully lit.
            if ((row * 5 + column * 3) % 7 == 4) continue; // somebody is asleep
            // The pane lies 0.01 in front of the wall; in the same plane the two would flicker
            // through each other.
            const Vector3 at = foot + Vector3{(static_cast<float>(column) + 0.5f) * wide - size.x / 2,
                                              (static_cast<float>(row) + 0.55f) * high, -size.z / 2 - 0.01f};
            const float x = wide * 0.24f, y = high * 0.24f;
            AddFace(mesh,
                    {at + Vector3{-x, -y, 0}, at + Vector3{-x, y, 0}, at + Vector3{x, y, 0},
                     at + Vector3{x, -y, 0}},
                    -Axis::forward, window);
        }
    // Each side gets one pane of fixed size at the height of the lowest row, whatever the number
    // of columns.
    for (const float side : {-1.0f, 1.0f}) {
        const Vector3 at = foot + Vector3{side * (size.x / 2 + 0.01f), 0.55f * high, 0};
        AddFace(mesh,
                {at + Vector3{0, -0.12f, -0.1f}, at + Vector3{0, 0.12f, -0.1f}, at + Vector3{0, 0.12f, 0.1f},
                 at + Vector3{0, -0.12f, 0.1f}},
                {side, 0, 0}, window);
    }
}

// A spot with soft edges, for a material that shows it as light or as shade.
void AddSoftSpot(Mesh& mesh, Vector3 middle, Vector3 x, Vector3 y, Color32 color) {
    // `x` and `y` reach from the middle to the edges, so the spot is twice as long and wide as
    // they are. Its texture coordinates run from 0 to 1 across it and are no glow here, so it must
    // not share a slot with the solid faces.
    constexpr std::array<Vector2, 4> corners{{{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}};
    const auto first = static_cast<uint32_t>(mesh.vertices.size());
    for (const Vector2 c : corners) {
        mesh.vertices.push_back(middle + x * c.x + y * c.y);
        mesh.normals.push_back(Axis::up);
        mesh.uv.push_back({c.x / 2 + 0.5f, c.y / 2 + 0.5f});
        mesh.colors.push_back(color);
    }
    mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

// The shade on the ground, away from the moon; the mesh's last part, with a material of its own.
void AddShade(Mesh& mesh, float height, Vector2 foot) {
    // The middle moves by `away` and the half size grows by the same amount, so the near edge
    // stays at -1.9 * foot whatever the height, and only the far edge stretches. A height of 4
    // moves the middle by 0.64 in x and 0.24 in z. The 0.03 lifts it off the ground.
    const Vector3 away{0.16f * height, 0.03f, 0.06f * height};
    // What is added from here on belongs to the new slot, so builders call AddShade after all
    // their solid parts.
    Shapes::NextSlot(mesh);
    AddSoftSpot(mesh, away, {1.9f * foot.x + away.x, 0, 0}, {0, 0, 1.9f * foot.y + away.z}, {3, 5, 10, 225});
}

std::shared_ptr<Mesh> Built(void (*build)(Mesh&)) {
    auto mesh = std::make_shared<Mesh>();
    build(*mesh);
    return mesh;
}

// ---- Houses ----

void House(Mesh& mesh) {
    AddBox(mesh, {}, {1.3f, 0.75f, 1}, plaster);
    AddWindows(mesh, {}, {1.3f, 0.75f, 1}, 3, 1);
    AddRoof(mesh, {0, 0.75f, 0}, {1.3f, 0.6f, 1}, brick, plaster);
    // The chimney starts at 1, inside the roof, so its open underside is hidden. Its top at 1.5
    // clears the ridge at 1.35.
    AddBox(mesh, {0.35f, 1, 0.15f}, {0.16f, 0.5f, 0.16f}, stone);
    AddShade(mesh, 1.3f, {1.05f, 0.85f});
}

void TallHouse(Mesh& mesh) {
    AddBox(mesh, {}, {1.1f, 1.8f, 1}, cloth);
    AddWindows(mesh, {}, {1.1f, 1.8f, 1}, 3, 3);
    AddRoof(mesh, {0, 1.8f, 0}, {1.1f, 0.55f, 1}, slate, cloth);
    AddShade(mesh, 2.3f, {0.95f, 0.85f});
}

void ClockTower(Mesh& mesh) {
    AddBox(mesh, {}, {1, 3.2f, 1}, stone);
    AddRound(mesh, {0, 3.2f, 0}, {{0.85f, 0}, {0, 1.2f}}, 4, slate);
    // The windows get a height of 1.4 instead of the tower's 3.2, which keeps them below the dial,
    // whose lower edge is at 2.24.
    AddWindows(mesh, {}, {1, 1.4f, 1}, 2, 2);
    std::array<Vector3, 12> dial;
    // Twelve corners, one for each hour, 30 degrees apart. The dial lies 0.01 in front of the
    // wall.
    for (size_t i = 0; i < dial.size(); i++) {
        const float angle = static_cast<float>(i) * MathEx::pi / 6;
        dial[i] = {0.36f * std::sin(angle), 2.6f + 0.36f * std::cos(angle), -0.51f};
    }
    AddFace(mesh, dial, -Axis::forward, Hex("#fff0c8", 0.9f));
    // The hands reach from z = -0.54 to -0.52, just in front of the dial at -0.51. If the dial
    // moves, they must move with it.
    AddBox(mesh, {0, 2.6f, -0.53f}, {0.04f, 0.28f, 0.02f}, iron);
    AddBox(mesh, {0.09f, 2.58f, -0.53f}, {0.2f, 0.04f, 0.02f}, iron);
    AddShade(mesh, 4, {0.9f, 0.9f});
}

// Where the road ends: somebody lights it every night.
void LampTower(Mesh& mesh) {
    AddRound(mesh, {}, {{1.1f, 0}, {0.6f, 3.6f}}, 10, ivory);
    // The band follows the tower's slope just outside it: at height 1.3 the wall's radius is about
    // 0.92 against 0.93 here, and at 2.0 about 0.82 against 0.83. A change to the tower's profile
    // needs the same change here.
    AddRound(mesh, {0, 1.3f, 0}, {{0.93f, 0}, {0.83f, 0.7f}}, 10, brick);
    // The last point, at radius 0 and only 0.01 higher, closes the gallery with a lid. The glass
    // stands on it at 3.6 + 0.12 = 3.72.
    AddRound(mesh, {0, 3.6f, 0}, {{0.8f, 0}, {0.8f, 0.12f}, {0, 0.13f}}, 10, iron);
    AddRound(mesh, {0, 3.72f, 0}, {{0.42f, 0}, {0.42f, 0.7f}}, 10, amber);
    AddRound(mesh, {0, 4.4f, 0}, {{0.6f, 0}, {0, 0.55f}}, 10, brick);
    AddShade(mesh, 4.5f, {1.7f, 1.7f});
}

// ---- Trees ----

void Tree(Mesh& mesh) {
    AddRound(mesh, {}, {{0.09f, 0}, {0.07f, 0.6f}}, 5, darkWood);
    // The crown starts and ends at radius 0, so it is closed at both ends. It begins at 0.45 and
    // swallows the top of the trunk at 0.6.
    AddRound(mesh, {0, 0.45f, 0}, {{0, 0}, {0.42f, 0.25f}, {0.5f, 0.6f}, {0.3f, 0.95f}, {0, 1.1f}}, 7,
             leaves);
    AddShade(mesh, 1.5f, {0.5f, 0.45f});
}

// Adds no shade, since that would open the next slot and SnowFir still has snow to put into the
// first.
void AddFir(Mesh& mesh) {
    AddRound(mesh, {}, {{0.07f, 0}, {0.07f, 0.35f}}, 5, darkWood);
    // Three cones 0.42 apart with radii 0.55, 0.42 and 0.29. Each is 0.75 high, so the next one
    // begins inside it and no gap shows.
    for (const float step : {0.0f, 1.0f, 2.0f})
        AddRound(mesh, {0, 0.3f + 0.42f * step, 0}, {{0.55f - 0.13f * step, 0}, {0, 0.75f}}, 7, needles);
}

void Fir(Mesh& mesh) {
    AddFir(mesh);
    AddShade(mesh, 1.7f, {0.5f, 0.45f});
}

void SnowFir(Mesh& mesh) {
    AddFir(mesh);
    // Each cap's tip stands 0.05 above the tip of the needles it covers, 1.1 against 1.05 for the
    // lowest, so white comes through at the top.
    for (const float step : {0.0f, 1.0f, 2.0f})
        AddRound(mesh, {0, 0.5f + 0.42f * step, 0}, {{0.42f - 0.13f * step, 0.02f}, {0, 0.6f}}, 7, snow);
    AddShade(mesh, 1.7f, {0.5f, 0.45f});
}

// ---- Along the way ----

// A rail of the table that ends here, with its sights and pockets. The next table begins behind it.
void Rail(Mesh& mesh) {
    // 52 is the full width of the ground that TownGround builds, from -26 to 26; Tracks uses the
    // same length for its rails.
    AddBox(mesh, {}, {52, 0.22f, 0.9f}, wood);
    AddBox(mesh, {0, 0, -0.52f}, {52, 0.16f, 0.14f}, darkWood);
    for (int i = -12; i <= 12; i++) {
        // The shift by half a step leaves the middle free: the nearest marks are at -0.8 and 0.8.
        // They lie 0.005 above the rail's top.
        const float x = static_cast<float>(i) * 1.6f + 0.8f;
        AddFace(mesh,
                {{x - 0.11f, 0.225f, 0}, {x, 0.225f, 0.06f}, {x + 0.11f, 0.225f, 0}, {x, 0.225f, -0.06f}},
                Axis::up, ivory);
    }
}

void Table(Mesh& mesh) {
    for (const float x : {-0.8f, 0.8f})
        for (const float z : {-0.35f, 0.35f})
            AddBox(mesh, {x, 0, z}, {0.14f, 0.4f, 0.14f}, darkWood);
    AddBox(mesh, {0, 0.38f, 0}, {2, 0.2f, 1.1f}, wood);
    // The playing surface ends at 0.59, just above the wood at 0.58, and the balls below start at
    // that height. These numbers have to change together.
    AddBox(mesh, {0, 0.52f, 0}, {1.76f, 0.07f, 0.86f}, Hex("#2f86c4"));
    constexpr std::array balls{Hex("#ffd24a", 0.3f), Hex("#ff5b4a", 0.3f), Hex("#3f7beb", 0.3f),
                               Hex("#f7f0e3", 0.4f)};
    // Balls are 0.35 apart in x and alternate between z = -0.12 and 0.2, so they don't stand in a
    // line.
    for (size_t i = 0; i < balls.size(); i++)
        AddRound(mesh, {-0.5f + 0.35f * static_cast<float>(i), 0.59f, i % 2 ? 0.2f : -0.12f},
                 {{0, 0}, {0.07f, 0.04f}, {0.07f, 0.09f}, {0, 0.13f}}, 6, balls[i]);
    AddShade(mesh, 0.6f, {1.45f, 0.9f});
}

void Boat(Mesh& mesh) {
    AddRound(mesh, {}, {{0.3f, 0}, {0.48f, 0.3f}}, 8, brick);
    // A nearly flat cone serves as the deck. The hull's radius at this height is about 0.456, so
    // 0.44 just fits inside.
    AddRound(mesh, {0, 0.26f, 0}, {{0.44f, 0}, {0, 0.01f}}, 8, wood);
    AddBox(mesh, {}, {0.05f, 1.5f, 0.05f}, darkWood);
    AddFace(mesh, {{0.04f, 0.45f, 0}, {0.04f, 1.4f, 0}, {0.62f, 0.5f, 0}}, -Axis::forward, ivory);
}

// Deeper towards the middle, with the moon on it.
void Pond(Mesh& mesh) {
    constexpr std::array depths{Hex("#3e5c58"), Hex("#2e5068"), Hex("#264560"), Hex("#1f3a55")};
    for (size_t depth = 0; depth < depths.size(); depth++) {
        std::array<Vector3, 30> shore;
        const auto step = static_cast<float>(depth);
        for (size_t i = 0; i < shore.size(); i++) {
            const float angle = static_cast<float>(i) * MathEx::pi / 15;
            // Three gentle bulges shape the shore, and the second factor shrinks each layer: 1.02,
            // 0.95, 0.76 and 0.45. The outline stays convex, which AddFace needs for its fan; much
            // stronger bulges would break that.
            const float far =
                (1 + 0.08f * std::sin(3 * angle + 0.3f * step)) * (1.02f - step * (0.01f + 0.06f * step));
            shore[i] = {far * std::cos(angle), 0.015f + 0.004f * step, far * std::sin(angle)};
        }
        // Each layer lies 0.004 above the one before, so the smaller, deeper colours cover the
        // middle. The glints at 0.032 lie above the last layer at 0.027.
        AddFace(mesh, shore, Axis::up, depths[depth]);
    }
    for (const Vector3 glint : {Vector3{-0.16f, 0.22f, 0.30f},
                                {0.05f, 0.30f, 0.20f},
                                {-0.02f, 0.16f, 0.09f},
                                {0.10f, 0.24f, -0.04f},
                                {0.02f, 0.10f, -0.15f}}) { // x, half its length, z
        const float x = glint.x, z = glint.z;
        AddFace(mesh,
                {{x - glint.y, 0.032f, z},
                 {x, 0.032f, z + 0.014f},
                 {x + glint.y, 0.032f, z},
                 {x, 0.032f, z - 0.014f}},
                Axis::up, Hex("#7f9db4", 0.5f));
    }
}

void Tram(Mesh& mesh) {
    AddBox(mesh, {0, 0.12f, 0}, {2.4f, 0.85f, 0.75f}, cloth);
    AddBox(mesh, {0, 0.97f, 0}, {2.5f, 0.1f, 0.85f}, ivory);
    // The foot is raised to 0.35 so that the row sits in the upper part of the body, which reaches
    // from 0.12 to 0.97.
    AddWindows(mesh, {0, 0.35f, 0}, {2.4f, 0.62f, 0.75f}, 5, 1);
    for (const float x : {-0.8f, 0.8f})
        AddBox(mesh, {x, 0, 0}, {0.4f, 0.14f, 0.5f}, iron);
    AddShade(mesh, 1, {1.6f, 0.7f});
}

void Tracks(Mesh& mesh) {
    for (const float z : {-0.22f, 0.22f})
        AddBox(mesh, {0, 0.02f, z}, {52, 0.06f, 0.05f}, stone);
    // 65 sleepers from x = -25.6 to 25.6. They are 0.03 high and the rails start at 0.02, so the
    // rails sit slightly in them.
    for (int i = -32; i <= 32; i++)
        AddBox(mesh, {static_cast<float>(i) * 0.8f, 0, 0}, {0.16f, 0.03f, 0.75f}, darkWood);
}

// ---- Lamps ----

void Lantern(Mesh& mesh) {
    // The post ends at 1.15 and the cap begins at 1.36. LanternLight fills the space between with
    // glass from 1.14 to 1.36, so the two meshes must stand at the same place and keep matching
    // heights.
    AddRound(mesh, {}, {{0.12f, 0}, {0.035f, 0.1f}, {0.03f, 1.15f}}, 6, iron);
    AddRound(mesh, {0, 1.36f, 0}, {{0.17f, 0}, {0, 0.14f}}, 6, iron);
}

// What a lit lamp adds: its glass, its light on the ground, and the air around it. The first part is solid.
void LanternLight(Mesh& mesh) {
    AddRound(mesh, {0, 1.14f, 0}, {{0.07f, 0}, {0.12f, 0.22f}}, 6, amber);
    // Both spots share this second slot, apart from the solid glass.
    Shapes::NextSlot(mesh);
    AddSoftSpot(mesh, {0, 0.03f, 0}, {1.9f, 0, 0}, {0, 0, 1.9f}, {255, 138, 52, 120});
    const Vector3 up = Quaternion::Euler(35, 0, 0) * Axis::up; // as the camera leans
    AddSoftSpot(mesh, {0, 1.25f, 0}, {0.75f, 0, 0}, up * 0.75f, {255, 170, 84, 190});
}

// Turns a builder into a function without arguments by carrying it in the template parameter, so
// BuiltMesh can take its address.
template<void (*build)(Mesh&)> std::shared_ptr<Mesh> Make() { return Built(build); }

const BuiltMesh house("TownHouse", &Make<House>), tallHouse("TownTallHouse", &Make<TallHouse>),
    clockTower("TownClockTower", &Make<ClockTower>), lampTower("TownLampTower", &Make<LampTower>),
    tree("TownTree", &Make<Tree>), fir("TownFir", &Make<Fir>), snowFir("TownSnowFir", &Make<SnowFir>),
    rail("TownRail", &Make<Rail>), table("TownTable", &Make<Table>), boat("TownBoat", &Make<Boat>),
    pond("TownPond", &Make<Pond>), tram("TownTram", &Make<Tram>), tracks("TownTracks", &Make<Tracks>),
    lantern("TownLantern", &Make<Lantern>), lanternLight("TownLanternLight", &Make<LanternLight>);

} // namespace

/*
 * Builds the meshes of the chest, its lid, an inlay and a card from boxes and sheets of points,
 * and ties each to a name through the BuiltMesh objects at the end. Every builder fills one mesh,
 * and NextSlot splits it into parts for different materials, so the order of these calls decides
 * which slot a part gets. The chest is centred on x and z, while the lid is laid out from its
 * hinge at x 0. The lid's parts take their shape from OverLid, so a change there moves staves,
 * hoops, nails and lining together.
 */
#include "engine/render/BuiltMesh.h"
#include "engine/render/Shapes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

// The chest on the table: framed planks under a barrel of staves, held by riveted brass.

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Half the chest's depth (along x, its front at -x) and width (along z), and the height of its lower part.
constexpr float chestDepth = 0.115f, chestWidth = 0.2f, chestHeight = 0.165f;
constexpr float strapPlace = 0.118f, strapWidth = 0.026f; // left and right of the lock

// Each plank is cut from another part of the tree.
void ShiftTexture(Mesh& mesh, size_t first, int plank) {
    for (size_t i = first; i < mesh.uv.size(); i++)
        mesh.uv[i] += Vector2{0.37f, 0.061f} * static_cast<float>(plank);
}

void AddPlank(Mesh& mesh, Vector3 least, Vector3 most, int grain, int plank) {
    const size_t first = mesh.vertices.size();
    Shapes::AddSoftBox(mesh, least, most, 0.0018f, grain);
    ShiftTexture(mesh, first, plank);
}

// Four beams round the chest, so far beyond its own size.
void AddFrame(Mesh& mesh, float low, float high, float beyond, float thickness, float round) {
    // With 0.006 beyond and a thickness of 0.014, the front beam runs from x -0.121 to -0.107. A
    // negative `beyond` puts the frame inside the planks' faces. The beams overlap at the corners,
    // so no gap opens there.
    const float x = chestDepth + beyond, z = chestWidth + beyond;
    Shapes::AddSoftBox(mesh, {-x, low, -z}, {thickness - x, high, z}, round, 2);
    Shapes::AddSoftBox(mesh, {x - thickness, low, -z}, {x, high, z}, round, 2);
    Shapes::AddSoftBox(mesh, {-x, low, -z}, {x, high, thickness - z}, round, 0);
    Shapes::AddSoftBox(mesh, {-x, low, z - thickness}, {x, high, z}, round, 0);
}

// A round head on a surface that looks to `out`: nails, and the knob of the lock.
void AddHead(Mesh& mesh, Vector3 place, Vector3 out, float radius, float height) {
    constexpr int rings = 4, segments = 10;
    // `out` must be a unit vector with no part along z, since `side` is fixed to z. For one along
    // z the cross product would be zero and the head would collapse.
    const Vector3 side{0, 0, 1}, up = Cross(out, side);
    std::vector<Vector3> points;
    for (int ring = 0; ring <= rings; ring++)
        for (int segment = 0; segment <= segments; segment++) {
            // Ring 0 is the full circle on the surface and ring 4 the tip, where the cosine is 0.
            // The last segment repeats the first to close the round, which makes 11 points in each
            // ring.
            const float rise = pi / 2 * static_cast<float>(ring) / rings,
                        angle = 2 * pi * static_cast<float>(segment) / segments;
            points.push_back(place + out * (height * std::sin(rise)) +
                             (side * std::cos(angle) + up * std::sin(angle)) * (radius * std::cos(rise)));
        }
    // A sheet looks away from the point given last. This one lies behind the surface, so the head
    // looks outwards.
    Shapes::AddSheet(mesh, points, segments + 1, place - out * radius);
}

std::shared_ptr<Mesh> MakeChest() {
    auto mesh = std::make_shared<Mesh>();
    constexpr int planks = 3;
    constexpr float foot = 0.016f, rim = 0.02f, gap = 0.0012f, thickness = 0.01f;
    // What foot and rim leave is shared by three planks: (0.165 - 0.016 - 0.02) / 3 = 0.043 each.
    // The first runs from 0.0166 to 0.0584 and the next begins at 0.0596, which leaves the gap of
    // 0.0012.
    constexpr float plank = (chestHeight - foot - rim) / planks, front = -chestDepth;
    for (int i = 0; i < planks; i++) {
        const float low = foot + plank * static_cast<float>(i) + gap / 2, high = low + plank - gap;
        const float x = chestDepth, z = chestWidth;
        // Four planks make a row, one for each side, numbered 0 to 11 over the three rows so that
        // no two get the same texture shift.
        AddPlank(*mesh, {-x, low, -z}, {thickness - x, high, z}, 2, 4 * i);
        AddPlank(*mesh, {x - thickness, low, -z}, {x, high, z}, 2, 4 * i + 1);
        AddPlank(*mesh, {-x, low, -z}, {x, high, thickness - z}, 0, 4 * i + 2);
        AddPlank(*mesh, {-x, low, z - thickness}, {x, high, z}, 0, 4 * i + 3);
    }
    Shapes::NextSlot(*mesh); // the frame, and what shows between the planks
    // This frame lies 0.003 behind the planks' faces and closes the gaps between them. It ends at
    // x 0.104, just short of the lining at 0.1025.
    AddFrame(*mesh, 0.004f, chestHeight - 0.004f, -0.003f, 0.008f, 0.001f);
    AddFrame(*mesh, 0, foot, 0.006f, 0.014f, 0.0035f);
    AddFrame(*mesh, chestHeight - rim, chestHeight, 0.006f, 0.022f, 0.0035f);
    for (const float x : {-1.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f}) {
            // The posts reach from x 0.105 to 0.119, so they stand 0.004 out of the planks and
            // still keep clear of the lining. In z they go further in, to 0.181, which does no
            // harm as they stay beyond the lining's x.
            const Vector3 corner{x * (chestDepth - 0.003f), chestHeight / 2, z * (chestWidth - 0.0075f)};
            const Vector3 half{0.007f, chestHeight / 2 - 0.006f, 0.0115f}; // not into the lining
            Shapes::AddSoftBox(*mesh, corner - half, corner + half, 0.003f, 1);
        }
    Shapes::NextSlot(*mesh); // brass
    for (const float side : {-1.0f, 1.0f}) {
        // The strap's face is at 0.0095 before the planks, and the beams stand out by 0.006, so
        // the brass passes over both foot and rim.
        const float z = side * strapPlace, half = strapWidth / 2;
        Shapes::AddSoftBox(*mesh, {front - 0.0095f, 0.001f, z - half},
                           {front + 0.004f, chestHeight - 0.001f, z + half}, 0.0014f, 1);
        // One nail each in the foot beam, about the middle and in the rim beam; they start on the
        // strap's face, so both depths must change together.
        for (const float y : {0.009f, 0.083f, chestHeight - 0.01f})
            AddHead(*mesh, {front - 0.0095f, y, z}, {-1, 0, 0}, 0.0052f, 0.0036f);
        // The shoes of the corners.
        const float corner = side * (chestWidth + 0.008f), inner = side * (chestWidth - 0.026f);
        Shapes::AddSoftBox(*mesh, {front - 0.0085f, -0.001f, std::min(corner, inner)},
                           {front + 0.022f, 0.034f, std::max(corner, inner)}, 0.0025f, 1);
        AddHead(*mesh, {front - 0.0085f, 0.017f, (corner + inner) / 2}, {-1, 0, 0}, 0.0046f, 0.0032f);
    }
    // The plate of the lock.
    Shapes::AddSoftBox(*mesh, {front - 0.0105f, chestHeight - 0.068f, -0.029f},
                       {front + 0.004f, chestHeight + 0.001f, 0.029f}, 0.004f, 1);
    for (const float z : {-0.021f, 0.021f})
        AddHead(*mesh, {front - 0.0105f, chestHeight - 0.059f, z}, {-1, 0, 0}, 0.0036f, 0.0026f);
    Shapes::NextSlot(*mesh); // the lining, darker the deeper
    // Remembered so that the shading below touches the lining alone.
    const size_t lining = mesh->vertices.size();
    constexpr float inside = 0.0125f;
    const float x = chestDepth - inside, z = chestWidth - inside, low = 0.006f, high = chestHeight - 0.002f;
    // The first five points go round the floor and the last five round the top, both ending where
    // they began. Wall i therefore takes i and i + 1 below, and i + 5 and i + 6 above.
    const std::array<Vector3, 10> walls = {Vector3{-x, low, -z}, {-x, low, z},   {x, low, z},   {x, low, -z},
                                           {-x, low, -z},        {-x, high, -z}, {-x, high, z}, {x, high, z},
                                           {x, high, -z},        {-x, high, -z}};
    for (size_t i = 0; i < 4; i++) {
        const std::array<Vector3, 4> wall = {walls[i], walls[i + 1], walls[i + 5], walls[i + 6]};
        // The sum of the two lower corners is twice the middle of that edge, so it lies beyond the
        // wall on whichever side that is.
        Shapes::AddSheet(*mesh, wall, 2, wall[0] + wall[1]); // which lies outside: it looks inwards
    }
    // A sheet wants rows, not a way round, hence the last two corners are swapped. The point
    // beneath makes the floor look up.
    Shapes::AddSheet(*mesh, std::array<Vector3, 4>{walls[0], walls[1], walls[3], walls[2]}, 2, {0, -1, 0});
    for (size_t i = lining; i < mesh->vertices.size(); i++) {
        // The lining has vertices at two heights, 0.006 and 0.163. The lower ones get 120 and the
        // upper ones 255, and the shade runs between them over the wall.
        const auto light = static_cast<uint8_t>(mesh->vertices[i].y > chestHeight / 2 ? 255 : 120);
        mesh->colors[i] = {light, light, light, 255};
    }
    Shapes::NextSlot(*mesh); // the keyhole
    // Nearly flat, with its base 0.0001 inside the lock's plate so that the two faces do not
    // flicker. The slot below it ends at the same depth, 0.011 before the planks.
    AddHead(*mesh, {front - 0.0104f, chestHeight - 0.038f, 0}, {-1, 0, 0}, 0.0066f, 0.0006f);
    Shapes::AddBox(*mesh, {front - 0.011f, chestHeight - 0.056f, -0.0032f},
                   {front, chestHeight - 0.038f, 0.0032f});
    return mesh;
}

// ---- The lid ----

// The way over the lid from the lower front edge to the hinge, seen from its end; x of the hinge is 0.
struct LidPoint {
    // `place` is a point on the lid's surface and `out` the unit direction away from it.
    Vector2 place, out;
};
constexpr float lidWall = 0.026f, lidRise = 0.06f;
constexpr float partOfWall = 0.09f; // of the way

// `part` from 0 to 1: a low wall, the barrel, and the wall behind.
LidPoint OverLid(float part) {
    if (part < partOfWall) return {{-2 * chestDepth, lidWall * part / partOfWall}, {-1, 0}};
    if (part > 1 - partOfWall) return {{0, lidWall * (1 - part) / partOfWall}, {1, 0}};
    const float angle = pi * (part - partOfWall) / (1 - 2 * partOfWall);
    // The barrel is half an ellipse, so its normal is not the line from its middle. Each part is
    // divided by its own half axis, 0.115 or 0.06.
    const Vector2 out = Vector2{-std::cos(angle) / chestDepth, std::sin(angle) / lidRise}.Normalized();
    return {{-chestDepth - chestDepth * std::cos(angle), lidWall + lidRise * std::sin(angle)}, out};
}

// Moves along the surface's own normal, so a layer keeps its distance all the way over; a negative
// `beyond` goes inwards.
Vector3 OnLid(float part, float beyond, float z) {
    const auto [place, out] = OverLid(part);
    return {place.x + out.x * beyond, place.y + out.y * beyond, z};
}

// A point in the hollow of the lid. Given to AddSheet, it makes the outer parts look outwards.
constexpr Vector3 insideLid{-chestDepth, 0.02f, 0};

// A hoop over the whole lid, with round edges.
void AddHoop(Mesh& mesh, float from, float to, float beyond, float round) {
    constexpr int steps = 40;
    // About 1 - cos 45°, so the middle point of each edge lies close to a quarter circle of this
    // radius.
    const float edge = 0.3f * round;
    // Across the hoop, as z and distance from the lid. Both sides start 0.004 under the surface,
    // so no light shows beneath. `from` must be less than `to`.
    const std::array<Vector2, 8> across = {Vector2{from, -0.004f},       {from, beyond - round},
                                           {from + edge, beyond - edge}, {from + round, beyond},
                                           {to - round, beyond},         {to - edge, beyond - edge},
                                           {to, beyond - round},         {to, -0.004f}};
    std::vector<Vector3> points;
    for (const auto& [z, out] : across)
        for (int i = 0; i <= steps; i++)
            points.push_back(OnLid(static_cast<float>(i) / steps, out, z));
    Shapes::AddSheet(mesh, points, steps + 1, {insideLid.x, insideLid.y, (from + to) / 2});
}

// A stave along the lid: round at its long edges, where it meets the next.
void AddStave(Mesh& mesh, float from, float to, int plank) {
    constexpr int steps = 5;
    constexpr float round = 0.006f; // of the way over the lid
    std::vector<Vector3> points;
    const auto add = [&](float part, float beyond) {
        for (const float z : {-chestWidth, chestWidth})
            points.push_back(OnLid(part, beyond, z));
    };
    // The edges leave 0.001 of the way free on each side and go down to -0.004. That is deeper
    // than the core at -0.003, which closes the seam between two staves. A stave must be wider
    // than twice `round`, or its top would fold back.
    add(from + 0.001f, -0.004f);
    add(from + 0.001f, -0.0015f);
    add(from + 0.3f * round, -0.0005f);
    for (int i = 0; i <= steps; i++)
        add(std::lerp(from + round, to - round, static_cast<float>(i) / steps), 0);
    add(to - 0.3f * round, -0.0005f);
    add(to - 0.001f, -0.0015f);
    add(to - 0.001f, -0.004f);
    const size_t first = mesh.vertices.size();
    Shapes::AddSheet(mesh, points, 2, insideLid);
    ShiftTexture(mesh, first, plank);
}

// The end of the lid, and what lies between its staves.
void AddLidCore(Mesh& mesh, float beyond) {
    constexpr int steps = 32;
    std::vector<Vector3> over;
    for (const float z : {-chestWidth, chestWidth})
        for (int i = 0; i <= steps; i++)
            over.push_back(OnLid(static_cast<float>(i) / steps, beyond, z));
    Shapes::AddSheet(mesh, over, steps + 1, insideLid);
    // Each end is a sheet of two rows: the curve itself, and the same x values down at y 0.
    for (const float side : {-1.0f, 1.0f}) {
        std::vector<Vector3> end;
        for (int i = 0; i <= steps; i++)
            end.push_back(OnLid(static_cast<float>(i) / steps, 0, side * chestWidth));
        for (int i = 0; i <= steps; i++)
            end.push_back({end[static_cast<size_t>(i)].x, 0, side * chestWidth});
        Shapes::AddSheet(mesh, end, steps + 1, {insideLid.x, insideLid.y, 0});
    }
}

std::shared_ptr<Mesh> MakeLid() {
    auto mesh = std::make_shared<Mesh>();
    constexpr int staves = 7;
    constexpr float barrel = 1 - 2 * partOfWall;
    // The walls are staves, too. With the seven of the barrel they are numbered 1 to 9, so each
    // gets its own piece of the texture.
    AddStave(*mesh, 0, partOfWall, 1);
    for (int i = 0; i < staves; i++)
        AddStave(*mesh, partOfWall + barrel * static_cast<float>(i) / staves,
                 partOfWall + barrel * static_cast<float>(i + 1) / staves, 2 + i);
    AddStave(*mesh, 1 - partOfWall, 1, 9);
    Shapes::NextSlot(*mesh); // its ends and edges
    AddLidCore(*mesh, -0.003f);
    for (const float side : {-1.0f, 1.0f}) {
        const float inner = side * (chestWidth - 0.017f), outer = side * (chestWidth + 0.006f);
        // Sorted because `inner` and `outer` change places on the side of negative z.
        AddHoop(*mesh, std::min(inner, outer), std::max(inner, outer), 0.006f, 0.0035f);
    }
    const float front = -2 * chestDepth;
    Shapes::AddSoftBox(*mesh, {front - 0.005f, 0, -chestWidth}, {front + 0.014f, 0.013f, chestWidth}, 0.003f,
                       2);
    Shapes::AddSoftBox(*mesh, {-0.014f, 0, -chestWidth}, {0.004f, 0.013f, chestWidth}, 0.003f, 2);
    Shapes::NextSlot(*mesh); // brass
    for (const float side : {-1.0f, 1.0f}) {
        const float z = side * strapPlace;
        AddHoop(*mesh, z - strapWidth / 2, z + strapWidth / 2, 0.0085f, 0.0016f);
        // The first nail sits in the front wall, which ends at 0.09, and the others lie on the
        // barrel in pairs about its top. They stand at 0.0085, the height of the brass hoop.
        for (const float part : {0.05f, 0.24f, 0.41f, 0.59f, 0.76f}) {
            const auto [place, out] = OverLid(part);
            AddHead(*mesh, OnLid(part, 0.0085f, z), {out.x, out.y, 0}, 0.0052f, 0.0036f);
        }
    }
    // Hangs 0.016 below the lid's edge. With the hinge over the chest's back at x 0.115, its face
    // comes to -0.1285, just before the lock's plate at -0.1255.
    Shapes::AddSoftBox(*mesh, {front - 0.0135f, -0.016f, -0.0135f}, {front - 0.004f, 0.034f, 0.0135f}, 0.004f,
                       1);
    AddHead(*mesh, {front - 0.0135f, 0.012f, 0}, {-1, 0, 0}, 0.0075f, 0.006f);
    Shapes::NextSlot(*mesh); // the lining looks inwards
    constexpr int steps = 16;
    std::vector<Vector3> within;
    for (const float z : {0.012f - chestWidth, chestWidth - 0.012f})
        for (int i = 0; i <= steps; i++)
            within.push_back(OnLid(static_cast<float>(i) / steps, -0.0125f, z));
    // The point is high above the lid, so this sheet looks down into it, unlike those that use
    // insideLid.
    Shapes::AddSheet(*mesh, within, steps + 1, {insideLid.x, 1, 0});
    for (const float side : {-1.0f, 1.0f}) {
        std::vector<Vector3> end;
        const float z = side * (chestWidth - 0.012f);
        for (int i = 0; i <= steps; i++)
            end.push_back(OnLid(static_cast<float>(i) / steps, -0.0125f, z));
        for (int i = 0; i <= steps; i++)
            end.push_back({end[static_cast<size_t>(i)].x, 0, z});
        // Twice z lies beyond the end, which turns the sheet to the inside.
        Shapes::AddSheet(*mesh, end, steps + 1, {insideLid.x, insideLid.y, 2 * z});
    }
    return mesh;
}

// A small diamond on the front.
std::shared_ptr<Mesh> MakeInlay() {
    // The fifth point repeats the first to close the sides of the sweep. The ends need each corner
    // once, so they take the first four.
    constexpr std::array<Vector2, 5> around = {
        Vector2{0, 0.015f}, {0.011f, 0}, {0, -0.015f}, {-0.011f, 0}, {0, 0.015f}};
    constexpr std::array<Shapes::Station, 2> way = {Shapes::Station{{-0.002f, 0}, {0, -1}},
                                                    {{0, 0}, {0, -1}}};
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddSweep(*mesh, around, way);
    Shapes::AddEnds(*mesh, std::span(around).first(4), way);
    return mesh;
}

// Stands upright, its back to the front of the chest.
std::shared_ptr<Mesh> MakeCard() {
    // `width` is half of it: the card measures 0.08 by 0.12. The printed frame keeps `margin` from
    // each edge and stands 0.0004 before the face, so that it is not lost in it.
    constexpr float width = 0.04f, height = 0.12f, margin = 0.005f, line = 0.0014f;
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddBox(*mesh, {0, 0, -width}, {0.002f, height, width});
    Shapes::NextSlot(*mesh);
    const float side = width - margin, low = margin, high = height - margin;
    // Each strip is placed by its lower edge, hence the far one starts a line's width before the
    // end.
    for (const float y : {low, high - line})
        Shapes::AddBox(*mesh, {-0.0004f, y, -side}, {0, y + line, side});
    for (const float z : {-side, side - line})
        Shapes::AddBox(*mesh, {-0.0004f, low, z}, {0, high, z + line});
    return mesh;
}

// The builders are reached by these names, which are plain strings: the compiler does not notice
// when one is changed here and not where it is used.
const BuiltMesh chestMesh("Chest", &MakeChest), chestLid("ChestLid", &MakeLid),
    chestInlay("ChestInlay", &MakeInlay), chestCard("ChestCard", &MakeCard);

} // namespace

/*
 * Builds the table, its lamps, the room, ball, cue and cue stand as meshes from numbers alone, and
 * paints the picture of the light on the bed. Table makes one TablePlan and passes it through the
 * Add functions, which append to a single mesh; NextSlot between them parts the materials, so the
 * order of these calls decides which slot a piece falls into. Many functions note the vertex count
 * before they add something, then rework colours or texture coordinates from there on. BedShade
 * measures from the same plan, so its shadows fit the cushions and holes.
 */
#include "table/model/TableMesh.h"

#include "base/MathEx.h"
#include "engine/render/BuiltMesh.h"
#include "table/model/TablePlan.h"

#include <algorithm>
#include <cmath>

using MathEx::pi;

namespace {

// Builders that need an argument are wrapped in a lambda without parameters. Room is wrapped too,
// since a function pointer doesn't carry its default argument.
const BuiltMesh poolTable("PoolTable", [] { return TableMesh::Table(TableShape::Pool()); });
const BuiltMesh snookerTable("SnookerTable", [] { return TableMesh::Table(TableShape::Snooker()); });
const BuiltMesh footSpot("FootSpot", [] { return TableMesh::FootSpot(TableShape::Pool()); });
const BuiltMesh poolLamps("PoolLamps", [] { return TableMesh::Lamps(0.82f); });
const BuiltMesh snookerLamps("SnookerLamps", [] { return TableMesh::Lamps(1.15f); });
const BuiltMesh room("Room", [] { return TableMesh::Room(); });
const BuiltMesh ball("Ball", &TableMesh::Ball);
const BuiltMesh cue("Cue", &TableMesh::Cue), cueStand("CueStand", &TableMesh::CueStand);

constexpr float underCushion = 0.045f; // how far the bed goes on below the noses
constexpr float wellDepth = 0.12f;
// The apron ends and the legs begin at this height; both use it, so that no gap opens between
// them.
constexpr float underTable = -0.17f;

// Flat at both ends, so that shades begin and end without an edge: a quarter of the way gives
// 0.156, half gives 0.5.
float SmoothStep(float from, float to, float v) {
    const float t = InverseLerp(from, to, v);
    return t * t * (3 - 2 * t);
}

// Clamping comes first, as a value beyond a byte would wrap round. 0.45 becomes 115.
uint8_t Part(float v) { return static_cast<uint8_t>(std::lround(Clamp01(v) * 255)); }

// The colour of cloth vertices tells the shader what is bed and how open a place is.
void AddCloth(Mesh& mesh, const TablePlan& plan) {
    Shapes::AddPlate(mesh, plan.Bed(underCushion), 0);
    // From here on the vertices belong to cushions. The last loop gives only these a red of 0; the
    // bed keeps the colour it got from AddPlate.
    const size_t cushionsFrom = mesh.vertices.size();
    const float h = plan.shape.noseHeight, lipEnd = 0.005f;
    // Each pair is the distance back from the nose line, into the rubber, and the height. The
    // profile starts on the cloth under the overhang, comes forward to the nose at h and goes back
    // over the lip.
    const std::array<Vector2, 6> nose = {Vector2{0.016f, 0},     {0.006f, h - 0.0103f},
                                         {0.001f, h - 0.0028f},  {0, h},
                                         {0.0012f, h + 0.0025f}, {lipEnd, h + 0.0042f}};
    for (const TablePlan::Cushion& cushion : plan.cushions) {
        Shapes::AddSweep(mesh, nose, cushion.nose);
        // With the corner below the nose added, these points outline the hollow under the
        // overhang, which would otherwise stand open at both ends of the cushion.
        const std::array<Vector2, 5> underLip = {Vector2{0, 0}, nose[0], nose[1], nose[2], nose[3]};
        Shapes::AddEnds(mesh, underLip, cushion.nose);
        std::vector<Vector2> top;
        for (const auto& [place, out] : cushion.nose)
            top.push_back(place + out * lipEnd);
        // The front row keeps the height where the lip ended. The later resize fills only the
        // points added from the back, so the plate joins the lip to the rail.
        std::vector<float> heights(top.size(), nose.back().y);
        top.insert(top.end(), cushion.back.begin(), cushion.back.end());
        heights.resize(top.size(), plan.shape.RailTop());
        Shapes::AddPlate(mesh, top, heights);
    }
    // Openness grows with height: 0.45 at the cloth, 0.725 halfway up, 1 from the nose on.
    for (size_t i = cushionsFrom; i < mesh.vertices.size(); i++)
        mesh.colors[i] = {0, 255, 255, Part(0.45f + 0.55f * SmoothStep(0, h, mesh.vertices[i].y))};
}

// Once round a point, for sweeps that are turned. The surface looks outwards where the profile goes down.
std::vector<Shapes::Station> Round(Vector2 centre, int steps) {
    std::vector<Shapes::Station> path;
    // The last station repeats the first, so the sweep closes: 16 steps make 17 stations.
    for (int k = 0; k <= steps; k++) {
        const float angle = 2 * pi * static_cast<float>(k) / static_cast<float>(steps);
        path.push_back({centre, {std::cos(angle), std::sin(angle)}});
    }
    return path;
}

// Turned ones at the corners; a long table has two more below its side pockets.
void AddLegs(Mesh& mesh, const TableShape& shape) {
    const std::array<Vector2, 10> leg = {Vector2{0.085f, underTable},
                                         {0.085f, -0.27f},
                                         {0.056f, -0.29f},
                                         {0.070f, -0.33f},
                                         {0.074f, -0.40f},
                                         {0.052f, -0.64f},
                                         {0.046f, -0.70f},
                                         {0.066f, -0.72f},
                                         {0.066f, -0.78f},
                                         {0.050f, TableMesh::floorHeight}};
    // Counted from the nose line outwards, which puts the legs under the rails.
    const float inset = shape.cushionDepth + 0.03f;
    const size_t from = mesh.vertices.size();
    // An end of 0 is the pair at the middle. A half length of exactly 1.5 still gets four legs,
    // anything longer six.
    for (const float side : {-1.0f, 1.0f})
        for (const float end : {-1.0f, 0.0f, 1.0f})
            if (end != 0 || shape.half.x > 1.5f)
                Shapes::AddSweep(mesh, leg,
                                 Round({end * (shape.half.x + inset), side * (shape.half.y + inset)}, 16));
    for (size_t i = from; i < mesh.vertices.size(); i++) {
        mesh.uv[i] = {mesh.uv[i].y, mesh.uv[i].x}; // the grain runs down
        mesh.colors[i].a = Part(0.45f);            // the table hides most of the light
    }
}

void AddWood(Mesh& mesh, const TablePlan& plan) {
    const float top = plan.shape.RailTop(), flat = plan.shape.railWidth, round = 0.022f;
    const auto rails = plan.Rails();
    // Only the odd rails get their coordinates swapped, so this relies on the plan listing
    // lengthwise and crosswise boards by turns.
    for (size_t i = 0; i < rails.size(); i++) {
        const size_t from = mesh.vertices.size();
        Shapes::AddPlate(mesh, rails[i], top);
        for (size_t k = from; i % 2 && k < mesh.uv.size(); k++) // the grain runs along the board
            mesh.uv[k] = {mesh.uv[k].y + 0.37f, mesh.uv[k].x};
    }
    std::vector<Vector2> edge; // over the rounded shoulder and down the apron
    // A quarter circle in six steps, from the flat top at k = 0 to 0.022 further out and 0.022
    // lower at k = 6.
    for (int k = 0; k <= 6; k++) {
        const float angle = static_cast<float>(k) * pi / 12;
        edge.push_back({flat + round * std::sin(angle), top - round + round * std::cos(angle)});
    }
    Shapes::AddSweep(mesh, edge, plan.RailEdge());
    // Starts with the last point of the shoulder, so that the two sweeps meet.
    const std::array<Vector2, 5> apron = {edge.back(),
                                          {flat + round, -0.06f},
                                          {flat + round - 0.008f, -0.075f},
                                          {flat + round - 0.008f, underTable},
                                          {0.02f, underTable - 0.02f}};
    Shapes::AddSweep(mesh, apron, plan.RailEdge());
    AddLegs(mesh, plan.shape);
}

// Round each hole a wall that goes down into the dark, and a collar on the wood.
void AddLeather(Mesh& mesh, const TablePlan& plan) {
    const float top = plan.shape.RailTop();
    const size_t from = mesh.vertices.size();
    for (size_t i = 0; i < plan.holes.size(); i++) {
        const TablePlan::Hole& hole = plan.holes[i];
        // For points on the circle the direction has length 1, so profile distances count from the
        // edge of the hole: negative ones lie inside, positive ones on the wood.
        const auto stations = [&](const std::vector<Vector2>& points) {
            std::vector<Shapes::Station> path;
            for (const Vector2 p : points)
                path.push_back({p, (p - hole.centre) / hole.radius});
            return path;
        };
        std::vector<Vector2> round;
        for (int k = 0; k <= 48; k++)
            round.push_back(hole.centre + Vector2{std::cos(static_cast<float>(k) * pi / 24),
                                                  std::sin(static_cast<float>(k) * pi / 24)} *
                                              hole.radius);
        // A distance of minus the radius is the centre of the hole. The profile climbs from there
        // to the edge at cloth height, so the surface looks inwards.
        const std::array<Vector2, 3> well = {Vector2{-hole.radius, -wellDepth}, {-0.004f, -0.08f}, {0, 0}};
        Shapes::AddSweep(mesh, well, stations(round));

        // The collar begins and ends at the cushions beside the hole.
        std::vector<Vector2> ends;
        for (const TablePlan::Cushion& cushion : plan.cushions)
            ends.insert(ends.end(), {cushion.nose.front().place, cushion.nose.back().place});
        // The two cushion ends nearest to the hole are those beside it. The lines below need at
        // least two ends, so the plan must have a cushion.
        std::ranges::sort(ends, {}, [&](Vector2 end) { return Distance(end, hole.centre); });
        const auto path = stations(hole.Arc(ends[0], ends[1], TablePlan::Hole::Way::Far));
        // Rises from the cloth to exactly where the collar begins.
        const std::array<Vector2, 2> wall = {Vector2{0, 0}, {0, top - 0.006f}};
        Shapes::AddSweep(mesh, wall, path);
        // Rolls up to 0.006 above the wood and ends 0.002 below it, so that the outer edge sinks
        // in and shows no gap.
        const std::array<Vector2, 8> collar = {Vector2{0, top - 0.006f}, {-0.0015f, top - 0.001f},
                                               {0, top + 0.003f},        {0.004f, top + 0.0055f},
                                               {0.009f, top + 0.006f},   {0.014f, top + 0.0045f},
                                               {0.018f, top + 0.001f},   {0.019f, top - 0.002f}};
        Shapes::AddSweep(mesh, collar, path);
        Shapes::AddEnds(mesh, collar, path);
    }
    // Fades the leather into the hole: 0 from -0.09 down, 0.9 from 0.035 up, and a further 0.1 for
    // all that lies above the cloth, as the comparison counts as 0 or 1.
    for (size_t i = from; i < mesh.vertices.size(); i++)
        mesh.colors[i].a =
            Part(0.9f * SmoothStep(-0.09f, 0.035f, mesh.vertices[i].y) + 0.1f * (mesh.vertices[i].y > 0));
}

void AddSights(Mesh& mesh, const TablePlan& plan) {
    const TableShape& shape = plan.shape;
    // The small lift keeps the sights from flickering against the wood in the same plane.
    const float away = shape.cushionDepth + 0.052f, height = shape.RailTop() + 0.0002f;
    const auto add = [&](Vector2 at, bool isLong) {
        // The longer diagonal points across the rail, towards the bed.
        const Vector2 size = isLong ? Vector2{0.0070f, 0.012f} : Vector2{0.012f, 0.0070f};
        const std::array<Vector2, 4> diamond = {at + Vector2{size.x, 0}, at + Vector2{0, size.y},
                                                at - Vector2{size.x, 0}, at - Vector2{0, size.y}};
        Shapes::AddPlate(mesh, diamond, height);
    };
    // With three sights there are four parts: the long rails get them at 1/4, 1/2 and 3/4 of each
    // half, none at the middle, and the short ones at -1/2, 0 and 1/2. With no sights the loop
    // doesn't run.
    const int parts = shape.sights + 1;
    for (const float side : {-1.0f, 1.0f})
        for (int k = 1; k < parts; k++) {
            const float part = static_cast<float>(k) / static_cast<float>(parts);
            add({shape.half.x * part, side * (shape.half.y + away)}, true);
            add({-shape.half.x * part, side * (shape.half.y + away)}, true);
            add({side * (shape.half.x + away), shape.half.y * (2 * part - 1)}, false);
        }
}

// Texture coordinates tell how far a point lies from the middle of the mark, in halves of its width. The
// mesh is wider than the mark, so that it can fade where it is thinner than a pixel.
constexpr float markHeight = 0.0003f, markMargin = 6;

// Replaces the coordinates that AddPlate wrote. This relies on one vertex for each corner, in the
// order given.
void AddQuad(Mesh& mesh, const std::array<Vector2, 4>& corners, const std::array<Vector2, 4>& uv) {
    const size_t from = mesh.vertices.size();
    Shapes::AddPlate(mesh, corners, markHeight);
    std::ranges::copy(uv, mesh.uv.begin() + static_cast<std::ptrdiff_t>(from));
}

void AddLine(Mesh& mesh, Vector2 from, Vector2 to, float width = 0.0032f) {
    // A width of 0.0032 makes the mesh reach 0.0096 to either side. The coordinate runs from -6 to
    // 6 there and is 1 at the true edge.
    const Vector2 way = (to - from).Normalized(), side = Vector2{-way.y, way.x} * (width / 2 * markMargin);
    AddQuad(mesh, {from - side, from + side, to + side, to - side},
            {Vector2{-markMargin, 0}, {markMargin, 0}, {markMargin, 0}, {-markMargin, 0}});
}

void AddSpot(Mesh& mesh, Vector2 at, float radius = 0.004f) {
    // Twice the radius with coordinates up to 2, so a distance of 1 from the middle is again the
    // true edge.
    const float r = radius * 2;
    AddQuad(mesh, {at + Vector2{-r, -r}, at + Vector2{-r, r}, at + Vector2{r, r}, at + Vector2{r, -r}},
            {Vector2{-2, -2}, {-2, 2}, {2, 2}, {2, -2}});
}

void AddMarks(Mesh& mesh, const TableShape& shape) {
    const float z = shape.half.y, baulk = shape.baulk, d = shape.baulkRadius;
    AddLine(mesh, {baulk, -z}, {baulk, z});
    if (shape.sights > 0) return; // pool has no more but its foot spot
    constexpr int steps = 32;
    const auto onD = [&](int k) {
        // Half a circle on the side of smaller x: k = 0 lies at {baulk, d}, 16 at {baulk - d, 0}
        // and 32 at {baulk, -d}, so both ends meet the line.
        const float angle = pi / 2 + pi * static_cast<float>(k) / steps;
        return Vector2{baulk + d * std::cos(angle), d * std::sin(angle)};
    };
    for (int k = 0; k < steps; k++)
        AddLine(mesh, onD(k), onD(k + 1));
    for (const Vector2 spot :
         {Vector2{0, 0}, {shape.foot, 0}, {shape.black, 0}, {baulk, 0}, {baulk, d}, {baulk, -d}})
        AddSpot(mesh, spot);
}

float DistanceToSegment(Vector2 p, Vector2 a, Vector2 b) {
    const Vector2 way = b - a;
    // Clamping makes the ends count for points beyond them. The tiny minimum avoids dividing by
    // zero if a and b coincide; the result is then the distance to a.
    const float t = Clamp01(Dot(p - a, way) / std::max(way.SqrMagnitude(), 1e-12f));
    return Distance(p, a + way * t);
}

// Negative under the rubber. For the quarter at -x-z.
float DistanceToNose(const TablePlan& plan, Vector2 p) {
    // Also the answer for points with no nose within 1.
    float nose = 1;
    for (const TablePlan::Cushion& cushion : plan.cushions) {
        // Judged by the first nose point alone. Cushions of other quarters are left out, so the
        // result holds only for the quarter that BedShade asks about.
        if (cushion.nose.front().place.x > 0.1f || cushion.nose.front().place.y > 0.1f) continue;
        for (size_t i = 0; i + 1 < cushion.nose.size(); i++) {
            const Vector2 a = cushion.nose[i].place, b = cushion.nose[i + 1].place;
            const float away = DistanceToSegment(p, a, b);
            // The two directions together stand for that of the segment; only the sign matters.
            const bool isUnder = Dot(p - a, cushion.nose[i].out + cushion.nose[i + 1].out) > 0;
            // Compares without the sign, so that the nearest segment decides which side the point
            // is on.
            if (away < std::fabs(nose)) nose = isUnder ? -away : away;
        }
    }
    return nose;
}

} // namespace

std::shared_ptr<Mesh> TableMesh::Table(const TableShape& shape) {
    const TablePlan plan(shape);
    auto mesh = std::make_shared<Mesh>();
    AddCloth(*mesh, plan);
    Shapes::NextSlot(*mesh);
    AddWood(*mesh, plan);
    Shapes::NextSlot(*mesh);
    AddLeather(*mesh, plan);
    Shapes::NextSlot(*mesh);
    AddSights(*mesh, plan);
    Shapes::NextSlot(*mesh);
    AddMarks(*mesh, shape);
    return mesh;
}

// AddMarks leaves this spot out on tables with sights, so it comes as a mesh of its own, in the
// table's coordinates.
std::shared_ptr<Mesh> TableMesh::FootSpot(const TableShape& shape) {
    auto mesh = std::make_shared<Mesh>();
    AddSpot(*mesh, {shape.foot, 0});
    return mesh;
}

// Three lamps in a row along x, with apart between neighbours.
std::shared_ptr<Mesh> TableMesh::Lamps(float apart) {
    constexpr float rim = 0.82f, high = 0.15f, wide = 0.165f, neck = 0.04f, ceiling = 3;
    std::vector<Vector2> lamp = {{0.005f, ceiling}, {0.005f, rim + high + 0.05f}, {neck, rim + high}};
    // The points so far are the thin rod and the cap, which are coloured apart from the shade.
    const size_t metal = lamp.size();
    constexpr int steps = 12;
    // The first point repeats the last one of the cap. Each has its own colour, so metal and shade
    // meet in a sharp line.
    for (int k = 0; k <= steps; k++) { // a dome
        const float angle = pi / 2 * static_cast<float>(k) / steps;
        lamp.push_back({neck + (wide - neck) * std::sin(angle), rim + high * std::cos(angle)});
    }
    // Closes the lamp from below, just inside the rim and almost to the middle.
    lamp.insert(lamp.end(), {{wide - 0.012f, rim}, {0.001f, rim + 0.01f}});

    auto mesh = std::make_shared<Mesh>();
    for (const float place : {-1.0f, 0.0f, 1.0f})
        Shapes::AddSweep(*mesh, lamp, Round({place * apart, 0}, 32));
    for (size_t i = 0; i < mesh->vertices.size(); i++) {
        const float up = SmoothStep(-0.02f, high, mesh->vertices[i].y - rim);
        const auto mix = [up](float from, float to) { return Part(Lerp(from, to, up)); };
        // The sweep lays down the whole profile at each station, so the remainder is the profile
        // point. The profile has 18 points: vertex 20 is point 2 of the second station, hence
        // metal.
        mesh->colors[i] = i % lamp.size() < metal
                              ? Color32{34, 24, 18, 255}
                              : Color32{mix(0.96f, 0.36f), mix(0.72f, 0.16f), mix(0.42f, 0.06f), 255};
    }
    return mesh;
}

std::shared_ptr<Mesh> TableMesh::CueStand() {
    constexpr float high = 0.62f;
    const std::array<Vector2, 9> tub = {
        Vector2{0.001f, 0.03f}, // from inside over the rim
        {0.062f, 0.03f},        {0.078f, high - 0.004f}, {0.083f, high},  {0.089f, high - 0.006f},
        {0.086f, high - 0.05f}, {0.074f, 0.10f},         {0.088f, 0.06f}, {0.092f, 0}};
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddSweep(*mesh, tub, Round({}, 24));
    for (size_t i = 0; i < mesh->vertices.size(); i++) {
        mesh->uv[i] = {mesh->uv[i].y, mesh->uv[i].x}; // the grain runs up
        // Points 0 and 1 of the profile are the floor inside, where little light falls.
        mesh->colors[i].a = Part(i % tub.size() < 2 ? 0.1f : 0.45f);
    }
    return mesh;
}

// All four quarters are alike.
Image TableMesh::BedShade(const TableShape& shape) {
    // The picture reaches beyond the noses to the back of the cushions, so whatever maps it has to
    // use this same size.
    const Vector2 half = shape.half + Vector2{shape.cushionDepth, shape.cushionDepth};
    constexpr int width = 512, height = 256;
    const TablePlan plan(shape);
    Image image(width, height);
    // Only the quarter at -x-z is worked out, as DistanceToNose requires.
    for (int y = 0; y < height / 2; y++)
        for (int x = 0; x < width / 2; x++) {
            // Samples the middle of the pixel, so that mirrored pixels lie equally far from the
            // centre.
            const Vector2 p{((static_cast<float>(x) + 0.5f) / width * 2 - 1) * half.x,
                            ((static_cast<float>(y) + 0.5f) / height * 2 - 1) * half.y};
            const float nose = DistanceToNose(plan, p);
            float rim = 1;
            // Negative inside a hole; the nearest hole counts.
            for (const TablePlan::Hole& hole : plan.holes)
                rim = std::min(rim, Distance(p, hole.centre) - hole.radius);
            const float lamps = SmoothStep(-0.015f, 0.004f, nose);
            // Noses and holes both darken. On the nose line far from a hole this gives 0.35 + 0.65
            // * 0.114, about 0.42; inside a hole the second factor is 0.25.
            const float open = (0.35f + 0.65f * SmoothStep(-0.012f, 0.045f, nose)) *
                               (0.25f + 0.75f * SmoothStep(0, 0.016f, rim));
            const Color32 shade{Part(lamps), Part(lamps), Part(lamps), Part(open)};
            // Column 0 goes to 511 as well, and row 0 to 255.
            image.At(x, y) = image.At(width - 1 - x, y) = shade;
            image.At(x, height - 1 - y) = image.At(width - 1 - x, height - 1 - y) = shade;
        }
    return image;
}

std::shared_ptr<Mesh> TableMesh::Room(float floor) {
    constexpr float away = 9, high = 6;
    auto mesh = std::make_shared<Mesh>();
    std::vector<Vector2> outline;
    std::vector<Shapes::Station> wall;
    constexpr int steps = 48;
    for (int k = 0; k <= steps; k++) {
        const float angle = 2 * pi * static_cast<float>(k) / steps;
        const Vector2 out{std::cos(angle), std::sin(angle)};
        // The outline closes by itself and must not repeat its first point; the wall needs the
        // repeated station.
        if (k < steps) outline.push_back(out * away);
        wall.push_back({out * away, out});
    }
    Shapes::AddPlate(*mesh, outline, floor);
    Shapes::NextSlot(*mesh);
    // Rises, so that the wall looks inwards.
    const std::array<Vector2, 2> profile = {Vector2{0, floor}, {0, floor + high}};
    const size_t from = mesh->uv.size();
    Shapes::AddSweep(*mesh, profile, wall);
    // Two vertices make a station, so the whole-number division gives its index. The last one gets
    // 48 / 48 = 1 and not 0, which keeps the picture from running backwards across the final
    // strip.
    for (size_t i = from; i < mesh->uv.size(); i++) // the picture once round
        mesh->uv[i] = {static_cast<float>((i - from) / 2) / steps, mesh->uv[i].y / high};
    return mesh;
}

std::shared_ptr<Mesh> TableMesh::Ball() {
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddSphere(*mesh, 1, 24, 40);
    return mesh;
}

std::shared_ptr<Mesh> TableMesh::Cue() {
    auto mesh = std::make_shared<Mesh>();
    // Distances count back from the tip at 0, so they are negated and the far end comes first, in
    // the same direction as the tip's own profile.
    const auto part = [&mesh](float from, float fromRadius, float to, float toRadius) {
        const std::array<Vector2, 3> line = {
            Vector2{-to, toRadius}, {-(from + to) / 2, (fromRadius + toRadius) / 2}, {-from, fromRadius}};
        Shapes::AddTurned(*mesh, line, 20);
    };
    const std::array<Vector2, 5> tip = {Vector2{-0.007f, 0.0065f},
                                        {-0.003f, 0.0064f},
                                        {-0.0012f, 0.0056f},
                                        {-0.0003f, 0.0035f},
                                        {0, 0.0001f}};
    Shapes::AddTurned(*mesh, tip, 20);
    Shapes::NextSlot(*mesh);
    part(0.007f, 0.0065f, 0.028f, 0.0066f);
    Shapes::NextSlot(*mesh);
    part(0.028f, 0.0066f, 0.80f, 0.0118f);
    Shapes::NextSlot(*mesh);
    // Everything after this shares the last slot and the drawing.
    const size_t buttFrom = mesh->vertices.size();
    part(0.80f, 0.0120f, 0.812f, 0.0120f);
    part(0.812f, 0.0119f, 1.45f, 0.0145f);
    const std::array<Vector2, 4> end = {
        Vector2{-1.456f, 0.0001f}, {-1.456f, 0.009f}, {-1.454f, 0.013f}, {-1.45f, 0.0145f}};
    Shapes::AddTurned(*mesh, end, 20);
    // The drawing of a cue shows one side of it, from its end on; the other side is the same.
    constexpr float drawnTo = 331.0f / 400;
    for (size_t i = buttFrom; i < mesh->uv.size(); i++) {
        const auto [round, along] = mesh->uv[i];
        // The end of the butt maps to 0 and its front to 0.8275, the part of the picture in use.
        // Round the cue the value folds: 0.25 and 0.75 both become 0.5, so the two sides mirror
        // each other and no seam shows where 0 meets 1.
        mesh->uv[i] = {drawnTo * InverseLerp(-1.456f, -0.80f, along), std::fabs(2 * round - 1)};
    }
    return mesh;
}

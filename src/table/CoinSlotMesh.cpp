/*
 * Builds two meshes out of flat plates and of sweeps, which carry a profile along a row of
 * stations. In a profile, x runs outwards from the station and y upwards. The chip is made as its
 * upper half and then doubled by a turn; the slot is a stack of plates of different heights. Two
 * constants at the end tie the makers to their names.
 */
#include "engine/render/BuiltMesh.h"
#include "engine/render/Shapes.h"

#include <array>
#include <cmath>
#include <numbers>

// A play chip and the slot that takes it. Both lie flat, y up.
namespace {

// All stations share the centre and differ only in direction, so a profile swept along them turns
// about the y axis. Both ends are included: 6 steps give 7 stations.
std::vector<Shapes::Station> ChipArc(float from, float to, int steps) {
    std::vector<Shapes::Station> way;
    for (int i = 0; i <= steps; i++) {
        const float angle = std::lerp(from, to, static_cast<float>(i) / static_cast<float>(steps));
        way.push_back({{0, 0}, {std::cos(angle), std::sin(angle)}});
    }
    return way;
}

// What lies on one side of the chip is on the other side, too.
void AddOtherSide(Mesh& mesh) {
    // Counted before the loops, which append to the same lists.
    const size_t vertices = mesh.vertices.size(), corners = mesh.triangles.size();
    // A half turn about x and not a mirror image, so the triangles keep their winding.
    const auto turned = [](Vector3 v) { return Vector3{v.x, -v.y, -v.z}; };
    for (size_t i = 0; i < vertices; i++) {
        mesh.vertices.push_back(turned(mesh.vertices[i]));
        mesh.normals.push_back(turned(mesh.normals[i]));
        mesh.uv.push_back(mesh.uv[i]);
        mesh.colors.push_back(mesh.colors[i]);
    }
    for (size_t i = 0; i < corners; i++)
        mesh.triangles.push_back(mesh.triangles[i] + static_cast<uint32_t>(vertices));
}

// As the chip is drawn in the interface: red, with ivory marks round its edge and a bolt in the middle.
std::shared_ptr<Mesh> MakeChip() {
    constexpr float radius = 0.02f, half = 0.0021f;
    constexpr Color32 red{238, 92, 74, 255}, ivory{255, 243, 226, 255}, line{150, 40, 28, 255};
    constexpr std::array<Vector2, 5> edge = {Vector2{0.62f * radius, half},
                                             {0.93f * radius, half},
                                             {0.985f * radius, half * 0.8f},
                                             {radius, half * 0.45f},
                                             {radius, 0}};
    // Each profile ends where the next one out begins, so the discs join without a gap.
    constexpr std::array<Vector2, 2> ring = {Vector2{0.5f * radius, half}, edge[0]};
    constexpr std::array<Vector2, 2> middle = {Vector2{0, half}, ring[0]};
    constexpr float turn = 2 * std::numbers::pi_v<float>;
    auto mesh = std::make_shared<Mesh>();
    constexpr int marks = 6;
    for (int i = 0; i < 2 * marks; i++) {
        // Twelve pieces of 30 degrees: i = 3 runs from 90 to 120 and, being odd, is ivory.
        const float from = turn * static_cast<float>(i) / (2 * marks), to = from + turn / (2 * marks);
        Shapes::AddSweep(*mesh, edge, ChipArc(from, to, 6), i % 2 ? ivory : red);
    }
    Shapes::AddSweep(*mesh, ring, ChipArc(0, turn, 48), red);
    Shapes::AddSweep(*mesh, middle, ChipArc(0, turn, 48), ivory);
    constexpr std::array<Vector2, 6> bolt = {Vector2{1.3f, 4.9f}, {-3.3f, -0.8f}, {-0.4f, -0.8f},
                                             {-1.4f, -5},         {3.4f, 1},      {0.4f, 1}};
    std::vector<Vector2> outline;
    for (const Vector2 point : bolt)
        outline.push_back(point * (radius / 14));
    // Raised a little, or the bolt would lie in the plane of the ivory disc and flicker.
    Shapes::AddPlate(*mesh, outline, half + 0.0001f, line);
    AddOtherSide(*mesh);
    return mesh;
}

// A plate with round corners, whose edge falls off by as much as it is wide. Its middle catches the light as
// if it were domed.
struct SlotPlate {
    Vector2 half; // of its size
    float corner, height, edge, dome;
    Vector2 middle{};

    std::vector<Shapes::Station> Around() const {
        std::vector<Shapes::Station> around;
        for (int i = 0; i <= 32; i++) {
            // The last station repeats the first to close the ring; without the remainder, i = 32
            // would fall in a fifth quarter.
            const int quarter = i % 32 / 8;
            const float angle = std::numbers::pi_v<float> * static_cast<float>(i) / 16;
            const Vector2 out{std::cos(angle), std::sin(angle)};
            const Vector2 side{quarter == 0 || quarter == 3 ? 1.0f : -1.0f, quarter < 2 ? 1.0f : -1.0f};
            around.push_back(
                {middle + Vector2{side.x * (half.x - corner), side.y * (half.y - corner)} + out * corner,
                 out});
        }
        return around;
    }
    void AddTo(Mesh& mesh) const {
        const std::vector<Shapes::Station> around = Around();
        const size_t first = mesh.vertices.size();
        std::vector<Vector2> outline;
        // The plate needs each corner once, so the closing station is left out.
        for (size_t i = 0; i + 1 < around.size(); i++)
            outline.push_back(around[i].place);
        Shapes::AddPlate(mesh, outline, height);
        // Only the vertices this plate has just added are bent. With dome 14, one that lies 0.055
        // out along x gets 0.77 sideways against 1 upwards before normalizing.
        for (size_t i = first; i < mesh.vertices.size(); i++) {
            const Vector3 at = mesh.vertices[i] - Vector3{middle.x, 0, middle.y};
            mesh.normals[i] = (Axis::up + Vector3{at.x, 0, at.z} * dome).Normalized();
        }
        const std::array<Vector2, 2> fall = {Vector2{0, height}, {edge, height - edge}};
        Shapes::AddSweep(mesh, fall, around);
    }
};

std::shared_ptr<Mesh> MakeCoinSlot() {
    auto mesh = std::make_shared<Mesh>();
    SlotPlate{{0.062f, 0.036f}, 0.011f, 0.002f, 0.002f, 0}.AddTo(*mesh);
    Shapes::NextSlot(*mesh); // brass
    SlotPlate{{0.055f, 0.029f}, 0.009f, 0.006f, 0.003f, 14}.AddTo(*mesh);
    SlotPlate{{0.031f, 0.0095f}, 0.0095f, 0.011f, 0.004f, 40}.AddTo(*mesh);
    // The rims of the screws end at 0.0075 - 0.0015 = 0.006, the top of the plate below them.
    for (const float x : {-0.046f, 0.046f}) // screws
        for (const float z : {-0.02f, 0.02f})
            SlotPlate{{0.003f, 0.003f}, 0.003f, 0.0075f, 0.0015f, 90, {x, z}}.AddTo(*mesh);
    Shapes::NextSlot(*mesh); // the opening
    // At 0.0113 it lies just above the 0.011 plate, and its edge of 0 leaves the rim without
    // width.
    SlotPlate{{0.0225f, 0.0036f}, 0.002f, 0.0113f, 0, 0}.AddTo(*mesh);
    return mesh;
}

const BuiltMesh chipMesh("Chip", &MakeChip), coinSlotMesh("CoinSlot", &MakeCoinSlot);

} // namespace

/*
 * Builds the ground as one grid of vertices a metre apart, with height, normal and colour worked
 * out from each vertex's x and z. Init gives the mesh to the MeshRenderer on the same object, and
 * builds anew only for another stages object.
 */
#include "town/TownGround.h"

#include "engine/render/MeshRenderer.h"

#include <algorithm>
#include <cmath>

DESCRIBED(TownGround)

namespace {

constexpr float halfWidth = 26, valley = 4.5f, before = 9, beyond = 26; // metres; what lies around the stages

// Height is 0 up to 4.5 from the middle, then climbs smoothly over 6 metres. The waves stay
// between 0.2 and 1, so beyond 10.5 the hills are 0.38 to 1.9 high.
float Hills(float x, float z) {
    const float away = Clamp01((std::fabs(x) - valley) / 6);
    const float waves = 0.6f + 0.25f * std::sin(0.55f * z + 0.4f * x) + 0.15f * std::sin(1.3f * z - 0.9f * x);
    return 1.9f * away * away * (3 - 2 * away) * waves;
}

// Darker than on a table under its lamps, and never of one colour.
Color Woven(Color cloth, float x, float z) {
    const float grey = (cloth.r + cloth.g + cloth.b) / 3;
    cloth = Lerp(cloth, Color{grey, grey, grey, 1}, 0.18f);
    const float shade = 0.74f + 0.05f * std::sin(7.1f * x + 3.3f * z) + 0.05f * std::sin(5.7f * z - 2.1f * x);
    return (cloth * shade).WithAlpha(1);
}

// The last group in the list that starts at or before z wins, so groups must be listed by rising
// z. Ground before the first takes the front group's colour; there must be at least one group.
Color ClothAt(const PlayerCareerStages& stages, float z) {
    Color cloth = stages.stageGroups.front().color;
    for (const StageGroupDefinition& group : stages.stageGroups)
        if (group.positionWorld.z <= z) cloth = group.color;
    return cloth;
}

std::shared_ptr<Mesh> BuildGround(const PlayerCareerStages& stages) {
    float last = 0;
    for (const auto& stage : stages.stages)
        last = std::max(last, stage->positionWorld.z);
    auto mesh = std::make_shared<Mesh>();
    // With the last stage at z = 40 there are 9 + 40 + 26 = 75 rows, from z = -9 to 66.
    const int columns = static_cast<int>(2 * halfWidth), rows = static_cast<int>(before + last + beyond);
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++) {
            const float x = static_cast<float>(column) - halfWidth, z = static_cast<float>(row) - before;
            mesh->vertices.push_back({x, Hills(x, z), z});
            // The slope is taken from the heights half a metre to either side.
            mesh->normals.push_back(Vector3{Hills(x - 0.5f, z) - Hills(x + 0.5f, z), 1,
                                            Hills(x, z - 0.5f) - Hills(x, z + 0.5f)}
                                        .Normalized());
            mesh->uv.push_back({0, 0});
            mesh->colors.push_back(Woven(ClothAt(stages, z), x, z).ToBytes());
            if (row == 0 || column == 0) continue;
            // A row holds columns + 1 = 53 vertices, so `below` is the same column one row
            // earlier. The first row and column have no cell behind them.
            const auto here = static_cast<uint32_t>(mesh->vertices.size()) - 1,
                       below = here - static_cast<uint32_t>(columns) - 1;
            mesh->triangles.insert(mesh->triangles.end(), {here, below, below - 1, below - 1, here - 1, here});
        }
    return mesh;
}

} // namespace

void TownGround::Init(const PlayerCareerStages& stages) {
    // Compared by address: changes inside the same object don't rebuild the ground.
    if (shown == &stages) return;
    shown = &stages;
    Get<MeshRenderer>()->mesh = BuildGround(stages);
}

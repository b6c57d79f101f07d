#include "base/Quaternion.h"
#include "engine/render/BuiltMesh.h"
#include "engine/render/Shapes.h"

#include <array>
#include <cmath>

// What light is painted on. Content finds these by their names.

namespace {

// Lies on the cloth; coordinates run from -1 to 1 across it, as shaders of rings want them.
std::shared_ptr<Mesh> FlatSquare() {
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddPlate(*mesh, std::array<Vector2, 4>{{{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}}, 0);
    return mesh;
}

// Three bands round a ball of radius 1 that is seen to turn about +z: each is clear at its tail. Every band
// is there twice, lying and standing, and so is seen from all sides.
std::shared_ptr<Mesh> SpinBands() {
    constexpr int steps = 24;
    constexpr float length = 105 * degreesToRadians, radius = 1.3f, width = 0.14f;
    auto mesh = std::make_shared<Mesh>();
    for (int band = 0; band < 6; band++)
        for (int i = 0; i <= steps; i++) {
            const float part = static_cast<float>(i) / steps;
            const float angle = static_cast<float>(band / 2) * 120 * degreesToRadians + part * length;
            for (const float side : {-1.0f, 1.0f}) {
                const float out = side * width * part, r = band % 2 ? radius : radius + out;
                mesh->vertices.push_back({r * std::cos(angle), r * std::sin(angle), band % 2 ? out : 0});
                mesh->uv.push_back({0.5f, side / 2 + 0.5f});
                mesh->colors.push_back({255, 255, 255, static_cast<uint8_t>(255 * part)});
            }
            if (i == 0) continue;
            const auto last = static_cast<uint32_t>(mesh->vertices.size()) - 1;
            mesh->triangles.insert(mesh->triangles.end(),
                                   {last - 3, last - 2, last, last, last - 1, last - 3});
        }
    return mesh;
}

const BuiltMesh flatSquare("FlatSquare", &FlatSquare), spinBands("SpinBands", &SpinBands);

} // namespace

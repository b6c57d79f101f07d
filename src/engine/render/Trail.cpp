#include "engine/render/Trail.h"

#include "engine/core/SceneObject.h"
#include "engine/render/Camera.h"

DESCRIBED(Trail)

void Trail::OnLateFrame(float seconds) {
    for (Point& point : points)
        point.age += seconds;
    std::erase_if(points, [&](const Point& point) { return point.age >= lifetime; });
    const Vector3 here = GetTransform().Position();
    if (isEmitting && (points.empty() || Distance(points.back().place, here) >= step))
        points.push_back({here, 0});
}

void Trail::Collect(const Camera& camera, std::vector<DrawCall>& calls) {
    if (points.size() < 2 || !material) return;
    mesh.Clear();
    const Vector3 eye = camera.GetTransform().Position();
    for (size_t i = 0; i < points.size(); i++) {
        const auto& [place, age] = points[i];
        const Vector3 way =
            points[std::min(i + 1, points.size() - 1)].place - points[i > 0 ? i - 1 : 0].place;
        const float part = Clamp01(age / lifetime);
        const Vector3 side = Cross(way, eye - place).Normalized() * (Lerp(width, endWidth, part) / 2);
        const Color32 shade = Lerp(color, endColor, part).ToBytes();
        for (const float edge : {-1.0f, 1.0f}) {
            mesh.vertices.push_back(place + side * edge);
            mesh.uv.push_back({part, edge / 2 + 0.5f});
            mesh.colors.push_back(shade);
        }
        if (i == 0) continue;
        const auto last = static_cast<uint32_t>(mesh.vertices.size()) - 1;
        mesh.triangles.insert(mesh.triangles.end(), {last - 3, last - 2, last, last, last - 1, last - 3});
    }
    calls.push_back({.mesh = &mesh, .material = material.get(), .queue = material->Queue()});
}

#include "engine/render/MeshRenderer.h"

#include "engine/core/SceneObject.h"

#include <algorithm>

DESCRIBED(MeshRenderer)

Material* MeshRenderer::GetMaterial(int slot) {
    const auto place = static_cast<size_t>(slot);
    if (place >= materials.size() || !materials[place]) return nullptr;
    own.resize(std::max(own.size(), place + 1));
    if (!own[place]) own[place] = std::make_shared<Material>(*materials[place]);
    return own[place].get();
}

void MeshRenderer::SetMaterial(std::shared_ptr<Material> material, int slot) {
    const auto place = static_cast<size_t>(slot);
    materials.resize(std::max(materials.size(), place + 1));
    materials[place] = std::move(material);
    if (place < own.size()) own[place] = nullptr;
}

Bounds MeshRenderer::WorldBounds() const {
    const Transform& transform = GetTransform();
    if (!mesh || mesh->vertices.empty()) return {transform.Position(), transform.Position()};
    const Bounds local = mesh->GetBounds();
    const Vector3 first = transform.PointToWorld(local.min);
    Bounds bounds{first, first};
    for (int corner = 1; corner < 8; corner++)
        bounds.Include(transform.PointToWorld({corner & 1 ? local.max.x : local.min.x,
                                               corner & 2 ? local.max.y : local.min.y,
                                               corner & 4 ? local.max.z : local.min.z}));
    return bounds;
}

void MeshRenderer::Collect(const Camera&, std::vector<DrawCall>& calls) {
    if (!mesh || materials.empty()) return;
    for (int slot = 0; slot < mesh->SlotCount(); slot++) {
        const size_t place = std::min(static_cast<size_t>(slot), materials.size() - 1);
        const Material* material =
            place < own.size() && own[place] ? own[place].get() : materials[place].get();
        if (!material) continue;
        calls.push_back({.mesh = mesh.get(),
                         .slot = slot,
                         .material = material,
                         .pose = GetTransform().World(),
                         .queue = material->Queue()});
    }
}

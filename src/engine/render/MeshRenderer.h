#pragma once

#include "engine/data/Fields.h"
#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

// Shows a mesh where its object stands, each slot of it with a material.
class MeshRenderer : public Drawable {
public:
    std::shared_ptr<Mesh> mesh;
    std::vector<std::shared_ptr<Material>> materials; // by slot; the last one serves the slots after it

    FIELDS(MeshRenderer, Component, mesh, materials)

    // This renderer's own copy, made when first asked for: changes stay here. None where there is no
    // material.
    Material* GetMaterial(int slot = 0);
    void SetMaterial(std::shared_ptr<Material> material, int slot = 0); // shared from now on
    int MaterialCount() const { return static_cast<int>(materials.size()); }

    Bounds WorldBounds() const;

    void Collect(const Camera& camera, std::vector<DrawCall>& calls) override;

private:
    std::vector<std::shared_ptr<Material>> own; // where it differs from the shared one
};

#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "engine/render/Material.h"

#include <memory>
#include <vector>

class Panel;

// Models that stand among the widgets of a clipping panel end at its edges, too: each frame they hand its
// window to their materials.
class ClippedModelParamsSetter : public Component {
public:
    std::vector<std::shared_ptr<Material>> materials;
    FIELDS(ClippedModelParamsSetter, Component, materials)

    void SetMaterialsToUpdate(std::vector<std::shared_ptr<Material>> newMaterials) {
        materials = std::move(newMaterials);
    }
    void AddMaterialsToUpdate(const std::vector<std::shared_ptr<Material>>& more) {
        materials.insert(materials.end(), more.begin(), more.end());
    }
    void ClearMaterialsToUpdate() { materials.clear(); }

    // Nothing for a panel that does not clip.
    static void UpdateMaterial(Material& material, const Panel& panel);

private:
    void OnLateFrame(float seconds) override;
};

// The same for the materials of the renderer on its own object.
class ClippedModel : public Component {
public:
    FIELDS(ClippedModel, Component)

private:
    void OnLateFrame(float seconds) override;
};

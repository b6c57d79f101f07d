#include "ui/widgets/ClippedModel.h"

#include "engine/render/MeshRenderer.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"

DESCRIBED(ClippedModelParamsSetter)
DESCRIBED(ClippedModel)

void ClippedModelParamsSetter::UpdateMaterial(Material& material, const Panel& panel) {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (!root || panel.clipping < Panel::Clipping::AlphaClip) return;
    const Vector2 size = panel.WindowSize(), screen{root->Width(), root->Height()};
    const Vector2 corner = panel.WindowCenter() - size * 0.5f;
    const Vector3 place = panel.GetTransform().PointToWorld({corner.x, corner.y, 0});
    const auto sharpness = [](float length, float softness) {
        return softness > 0 ? length / softness : 1000;
    };
    material.Set("_PanelSizeFactor", Vector4{2 * screen.x / size.x, 2 * screen.y / size.y, 0, 0});
    material.Set("_PanelOffsetAndSharpness",
                 Vector4{place.x / screen.x + 0.5f, place.y / screen.y + 0.5f,
                         sharpness(size.x, panel.softness.x), sharpness(size.y, panel.softness.y)});
}

void ClippedModelParamsSetter::OnLateFrame(float) {
    const auto* panel = Owner().GetAbove<Panel>();
    for (const auto& material : materials)
        if (panel && material) UpdateMaterial(*material, *panel);
}

void ClippedModel::OnLateFrame(float) {
    const auto* panel = Owner().GetAbove<Panel>();
    auto* renderer = Get<MeshRenderer>();
    for (int slot = 0; panel && renderer && slot < renderer->MaterialCount(); slot++)
        if (Material* material = renderer->GetMaterial(slot))
            ClippedModelParamsSetter::UpdateMaterial(*material, *panel);
}

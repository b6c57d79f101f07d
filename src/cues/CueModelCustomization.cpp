#include "cues/CueModelCustomization.h"

#include "cues/PoolCueDefinition.h"
#include "engine/data/Copy.h"
#include "engine/render/MeshRenderer.h"

DESCRIBED(CueModelPrefab)
DESCRIBED(CueModelCustomization)

void CueModelCustomization::SetCue(const PoolCueDefinition& cue) {
    if (&cue == displayedCue) return;
    const bool isSameModel = cueModel && displayedCue && displayedCue->cuePrefab == cue.cuePrefab;
    displayedCue = &cue;
    Owner().SetActive(static_cast<bool>(cue.cuePrefab));
    if (!cue.cuePrefab) return DestroyCreatedObjects();
    if (!isSameModel) {
        DestroyCreatedObjects();
        SceneObject& model = Copy(*cue.cuePrefab, container.Get(), Placing::AtParent);
        model.SetLayerOfTree(container->layer);
        cueModel = model.Get<CueModelPrefab>();
    }
    Dress();
}

// The last material of each mesh is that of the butt.
void CueModelCustomization::Dress() {
    const auto drawing =
        Texture::Load("textures/cues/" + displayedCue->spriteName + ".png", {.mipmaps = true});
    std::vector<Ref<MeshRenderer>> renderers = cueModel->renderers;
    renderers.push_back(cueModel->cueMeshRenderer);
    for (const auto& renderer : renderers)
        if (Material* butt = renderer ? renderer->GetMaterial(renderer->MaterialCount() - 1) : nullptr)
            butt->Set("_MainTex", drawing);
}

void CueModelCustomization::DestroyCreatedObjects() {
    if (cueModel) cueModel->Owner().Destroy();
    cueModel = nullptr;
}

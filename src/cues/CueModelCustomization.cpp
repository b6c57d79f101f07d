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
    if (isSameModel) return;
    DestroyCreatedObjects();
    if (!cue.cuePrefab) return;
    SceneObject& model = Copy(*cue.cuePrefab, container.Get(), Placing::AtParent);
    model.SetLayerOfTree(container->layer);
    cueModel = model.Get<CueModelPrefab>();
}

void CueModelCustomization::DestroyCreatedObjects() {
    if (cueModel) cueModel->Owner().Destroy();
    cueModel = nullptr;
}

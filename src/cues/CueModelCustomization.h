#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"

class MeshRenderer;
class PoolCueDefinition;

// On the root of every cue's model.
class CueModelPrefab : public Component {
public:
    Ref<MeshRenderer> cueMeshRenderer;
    std::vector<Ref<MeshRenderer>> renderers; // of its other parts
    FIELDS(CueModelPrefab, Component, cueMeshRenderer, renderers)
};

// Shows any cue of the catalogue as a solid thing, wherever one is held or displayed.
class CueModelCustomization : public Component {
public:
    Ref<SceneObject> container; // of the model
    Ref<CueModelPrefab> cueModel;
    FIELDS(CueModelCustomization, Component, container, cueModel)

    // Hides itself for a cue without a model.
    void SetCue(const PoolCueDefinition& cue);
    void DestroyCreatedObjects();

private:
    void Dress();

    const PoolCueDefinition* displayedCue = nullptr;
};

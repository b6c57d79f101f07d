#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Label;

// For developers: a camera over the balls of a career stage, to find out from where a shot looks best. Both
// are laid anew every now and then, so that changes of the stage show.
class AdjustmentLayerForShotAlign : public Component {
public:
    Ref<SceneObject> cameraTransform;
    int stageIndex = 0;
    float timeTillUpdate = 1, timeWhenLastUpdated = 0; // seconds
    Ref<Label> stageLabel;
    FIELDS(AdjustmentLayerForShotAlign, Component, cameraTransform, stageIndex, timeTillUpdate,
           timeWhenLastUpdated, stageLabel)

    void ListOperations(OperationList& list) override;
    void ShowPrevious();
    void ShowNext();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFixedStep(float seconds) override;
    void ShowStage();
    void Choose(int index);
};

#pragma once

#include "ui/navigation/UILayer.h"

class Label;

// For developers: further on in the career, back to its beginning, and to any level with any variant.
class CareerTools : public UILayer {
public:
    Ref<Label> stageLabel, levelLabel, variantLabel, optionLabel;
    Ref<SceneObject> variants, options; // of a level that has several
    FIELDS(CareerTools, UILayer, stageLabel, levelLabel, variantLabel, optionLabel, variants, options)

    void ListOperations(OperationList& list) override;
    void PassStages();
    void ResetCareer();
    void ChangeLevel(int by);
    void ChangeVariant(int by);
    void ChangeOption(int by); // of the first set
    void JumpToLevel();

private:
    void OnEnabled() override;
    void ShowStage();
    void ShowLevel();
    int level = 0, variant = 0, option = 0;
};

class CareerToolsDoor : public Component {
public:
    FIELDS(CareerToolsDoor, Component)
    void ListOperations(OperationList& list) override;
    void OpenTools();
};

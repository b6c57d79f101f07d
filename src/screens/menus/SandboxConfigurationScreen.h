#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class SandboxConfigurationScreen;

class SandboxScreenTableButton : public Component {
public:
    Ref<Label> label;
    Ref<SceneObject> selectedMark;
    FIELDS(SandboxScreenTableButton, Component, label, selectedMark)

    int configIndex = 0;
    void Init(SandboxConfigurationScreen& screen, const std::string& name, int configIndex);
    void SetSelected(bool selected);
    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    Ref<SandboxConfigurationScreen> screen;
};

// On which table the sandbox measures people.
class SandboxConfigurationScreen : public UILayer {
public:
    UIElementPool tableButtonPool;
    int startTableIndex = 0; // the first one offered
    FIELDS(SandboxConfigurationScreen, UILayer, tableButtonPool, startTableIndex)

    void OnTableButtonSelected(const SandboxScreenTableButton& button);
    void ListOperations(OperationList& list) override;
    void OnPlayButtonPressed();

private:
    void OnEnabled() override;
    int selectedConfigIndex = -1; // none yet
};

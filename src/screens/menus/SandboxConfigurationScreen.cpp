#include "screens/menus/SandboxConfigurationScreen.h"

#include "engine/core/Operations.h"
#include "play/PoolStarter.h"
#include "screens/menus/ButtonDeveloper.h"
#include "table/MenuSceneController.h"
#include "ui/tools/UITools.h"

DESCRIBED(SandboxScreenTableButton)
DESCRIBED(SandboxConfigurationScreen)

void SandboxScreenTableButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &SandboxScreenTableButton::OnClick);
}

void SandboxScreenTableButton::Init(SandboxConfigurationScreen& owner, const std::string& name, int index) {
    screen = &owner;
    configIndex = index;
    UITools::ChangeText(label, name);
}

void SandboxScreenTableButton::SetSelected(bool selected) { UITools::SetActive(selectedMark, selected); }
void SandboxScreenTableButton::OnClick() { screen->OnTableButtonSelected(*this); }

void SandboxConfigurationScreen::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("OnPlayButtonPressed", &SandboxConfigurationScreen::OnPlayButtonPressed);
}

// The one that was chosen last, or else the first.
void SandboxConfigurationScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    const auto& tables = MenuSceneController::instance()->starter->tables;
    tableButtonPool.ClearPool(false);
    const SandboxScreenTableButton* chosen = nullptr;
    for (int i = startTableIndex; i < std::ssize(tables); i++) {
        auto* button = tableButtonPool.NextElement<SandboxScreenTableButton>();
        if (!button) continue;
        button->Init(*this, tables[static_cast<size_t>(i)].name, i);
        if (!chosen || i == selectedConfigIndex) chosen = button;
    }
    tableButtonPool.HideUnused();
    if (chosen) OnTableButtonSelected(*chosen);
}

void SandboxConfigurationScreen::OnTableButtonSelected(const SandboxScreenTableButton& chosen) {
    for (const auto& object : tableButtonPool.UsedObjects()) {
        auto* button = object->Get<SandboxScreenTableButton>();
        button->SetSelected(button == &chosen);
    }
    selectedConfigIndex = chosen.configIndex;
    PoolStarter& hall = *MenuSceneController::instance()->starter;
    const TableConfig& table = hall.GetTableConfig(selectedConfigIndex);
    hall.ActivateTable(table);
    hall.SetArena(table, 0);
}

void SandboxConfigurationScreen::OnPlayButtonPressed() {
    if (selectedConfigIndex >= 0) ButtonDeveloper::PlaySandboxOn(selectedConfigIndex);
}

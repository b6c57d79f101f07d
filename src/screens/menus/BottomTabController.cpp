#include "screens/menus/BottomTabController.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "ui/layout/KoruUIHorizontalLayout.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(BottomTabButton)
DESCRIBED(BottomTabController)

// ---- A tab ----

void BottomTabButton::ListOperations(OperationList& list) { list.Add("OnClick", &BottomTabButton::OnClick); }

void BottomTabButton::OnClick() {
    if (controller && tab) controller->OnButtonPress(*tab);
}

void BottomTabButton::Init(BottomTabController& owner, const TabDescriptor& newTab) {
    controller = &owner;
    tab = &newTab;
    Loc::ChangeText(textLabel, L10N(tab->displayText));
    UITools::ChangeSprite(icon, tab->icon);
    UpdateCues();
}

void BottomTabButton::UpdateCues() {
    const auto count = tab && tab->type == TabDescriptor::Type::Cues
                           ? PoolCueConfig::instance()->upgradeableAndNewCues().size()
                           : 0;
    UITools::SetActive(buttonMarkContainer, count > 0);
    UITools::ChangeText(buttonMarCountLabel, static_cast<int64_t>(count));
}

void BottomTabButton::SetTabSelected(bool selected) { (selected ? selectedStyle : notSelectedStyle).Apply(); }

// ---- The bar ----

void BottomTabController::OnEnabled() {
    NavigationManager& screens = *NavigationManager::instance();
    pushes = screens.onLayerPush.Subscribe([this](SceneObject*) { DetermineVisibility(); });
    pops = screens.onLayerPop.Subscribe([this](SceneObject*) { DetermineVisibility(); });
    Init();
}

void BottomTabController::OnDisabled() {
    pushes = {};
    pops = {};
}

void BottomTabController::Init() {
    tabPool.ClearPool(false);
    for (const TabDescriptor& tab : tabs)
        if (auto* button = tabPool.NextElement<BottomTabButton>()) button->Init(*this, tab);
    tabPool.HideUnused();
    DetermineVisibility();
    DeterminePressedButton();
}

const TabDescriptor* BottomTabController::GetTabDescriptorByType(TabDescriptor::Type type) const {
    const auto found = std::ranges::find(tabs, type, &TabDescriptor::type);
    return found == tabs.end() ? nullptr : &*found;
}

const TabDescriptor* BottomTabController::GetTabForScreen(const std::string& screen) const {
    const auto found = std::ranges::find(tabs, screen, &TabDescriptor::openScreen);
    return found == tabs.end() ? nullptr : &*found;
}

void BottomTabController::DetermineVisibility() {
    const auto& history = NavigationManager::instance()->GetHistory();
    const SceneObject* top = history.empty() ? nullptr : history.back().Get();
    const TabDescriptor* tab = top ? GetTabForScreen(top->name) : nullptr;
    UITools::SetActive(mainContainer, tab != nullptr);
    if (tab) SetTabToSelected(tab);
}

void BottomTabController::DeterminePressedButton() {
    const TabDescriptor* pressed = nullptr;
    for (const auto& layer : NavigationManager::instance()->GetHistory())
        if (const TabDescriptor* tab = layer ? GetTabForScreen(layer->name) : nullptr) pressed = tab;
    if (!pressed && defaultTabIndex < static_cast<int>(tabs.size())) pressed = &tabs[static_cast<size_t>(defaultTabIndex)];
    SetTabToSelected(pressed);
}

void BottomTabController::SetTabToSelected(const TabDescriptor* selected) {
    for (const auto& object : tabPool.UsedObjects())
        if (auto* button = object ? object->Get<BottomTabButton>() : nullptr)
            button->SetTabSelected(button->Tab() == selected);
}

void BottomTabController::OnButtonPress(const TabDescriptor& tab) {
    NavigationManager& screens = *NavigationManager::instance();
    SceneObject* screen = screens.GetObject(tab.openScreen);
    if (!screen) return;
    screens.ClearAllLayers(false);
    screens.Push(screen, true);
    SetTabToSelected(&tab);
}

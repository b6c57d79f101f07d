/*
 * Keeps tab buttons and their pages in step. A click goes from the button to its controller, which
 * marks that tab active, shows its layer and resets the others. The controller links itself to its
 * buttons when it is first enabled; until then SelectTab just stores the choice, and OnEnabled
 * shows it.
 */
#include "ui/navigation/UITabButton.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Tween.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(UITabButton)
DESCRIBED(UITabController)

void UITabButton::SetTabActive(bool value) {
    active = value;
    UpdateColor(value, true);
}

// Changes the look alone; isActive still answers with what SetTabActive stored last.
void UITabButton::UpdateColor(bool shouldBeActive, bool immediate) {
    if (Widget* target = Target()) {
        if (changeSpriteNames)
            UITools::ChangeSprite(target->Get<UISprite>(),
                                  shouldBeActive ? activeSpriteName : disabledSpriteName);
        BeginTween<ColorTween>(target->Owner(), immediate ? 0 : 0.15f,
                               shouldBeActive ? activeColor : disabledColor);
    }
    // Runs without a target widget too, since these styles name their own items.
    for (const StyleChange& style : styles)
        UITools::ChangeStyle(style.item, shouldBeActive ? style.styleNameActive : style.styleNameNotActive);
    (shouldBeActive ? activeStyle : notActiveStyle).Apply();
}

void UITabButton::OnClick() {
    // The controller goes first, so that onSelected finds the tab already active and its page
    // shown.
    if (controller) controller->OnTabSelected(this);
    if (onSelected) onSelected(*this);
}

void UITabButton::OnPress(bool pressed) {
    if (!active) ButtonColors::OnPress(pressed);
}

void UITabButton::OnDragOver() {
    if (!active) ButtonColors::OnDragOver();
}

void UITabButton::OnDragOut() {
    if (!active) ButtonColors::OnDragOut();
}

void UITabController::OnEnabled() {
    if (!started) {
        for (const TabItem& tab : tabs)
            if (tab.button) tab.button->controller = this;
        if (!activeTab && !tabs.empty()) activeTab = tabs.front().button;
        started = true;
    }
    // Repeated at each enabling, which brings buttons and pages back in line with activeTab.
    if (activeTab) OnTabSelected(activeTab.Get());
}

void UITabController::SelectTab(UITabButton* selected) {
    if (started)
        OnTabSelected(selected);
    else
        activeTab = selected;
}

void UITabController::OnTabSelected(UITabButton* selected) {
    activeTab = selected;
    // A button that isn't in the list is still kept as activeTab, while the listed tabs go
    // inactive and their pages are hidden.
    for (const TabItem& tab : tabs) {
        const bool isSelected = tab.button == selected;
        if (tab.button) tab.button->SetTabActive(isSelected);
        UITools::SetActive(tab.layer, isSelected);
    }
}

SceneObject* UITabController::GetLayerForTab(const UITabButton* searchedTab) const {
    const auto found =
        std::ranges::find_if(tabs, [&](const TabItem& tab) { return tab.button == searchedTab; });
    // Null means either an unknown tab or a tab without a page.
    return found == tabs.end() ? nullptr : found->layer.Get();
}

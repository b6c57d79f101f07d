#pragma once

#include "engine/widgets/ButtonColors.h"
#include "ui/style/UIStyledItem.h"

#include <functional>

class UITabController;

// One tab. While it is the active one it keeps that look, whatever the finger does.
class UITabButton : public ButtonColors {
public:
    std::function<void(UITabButton&)> onSelected;
    Color activeColor;
    Ref<SceneObject> tabLayer; // a page that other screens read here
    Ref<UITabController> controller;

    bool changeSpriteNames = false;
    std::string activeSpriteName, disabledSpriteName;
    struct StyleChange {
        Ref<UIStyledItem> item;
        std::string styleNameActive, styleNameNotActive;
        FIELDS(StyleChange, NoBase, item, styleNameActive, styleNameNotActive)
    };
    std::vector<StyleChange> styles;
    UIStyledItem::StyleSet activeStyle, notActiveStyle;

    bool isActive() const { return active; }
    void SetTabActive(bool value);
    void UpdateColor(bool shouldBeActive, bool immediate);

    void OnClick() override;
    void OnPress(bool pressed) override;
    void OnHover(bool) override {}
    void OnDragOver() override;
    void OnDragOut() override;

    FIELDS(UITabButton, ButtonColors, activeColor, tabLayer, changeSpriteNames, activeSpriteName,
           disabledSpriteName, styles, activeStyle, notActiveStyle)

private:
    bool active = false;
};

// Shows one of several pages and marks its tab.
class UITabController : public Component {
public:
    struct TabItem {
        Ref<UITabButton> button;
        Ref<SceneObject> layer; // the page
        FIELDS(TabItem, NoBase, button, layer)
    };
    std::vector<TabItem> tabs;
    Ref<UITabButton> activeTab; // none: the first

    void SelectTab(UITabButton* selected); // also before the tabs are shown
    void OnTabSelected(UITabButton* selected);
    SceneObject* GetLayerForTab(const UITabButton* searchedTab) const;

    FIELDS(UITabController, Component, tabs, activeTab)

private:
    void OnEnabled() override;
    bool started = false;
};

#pragma once

#include "economy/LootBoxType.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"
#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UIElementPool.h"

#include <string>
#include <vector>

class BottomTabController;
class BounceAnimTransform;
class KoruUIHorizontalLayout;
class Label;
class UISprite;
class Widget;

// One of the menu's main screens, in the bar.
struct TabDescriptor {
    enum class Type { Label, Cues, Career, Multiplayer };
    friend ENUM_NAMES(Type, Label, Cues, Career, Multiplayer);
    Type type = Type::Label;
    std::string displayText, icon;
    std::string openScreen; // by its registered name
    FIELDS(TabDescriptor, NoBase, type, displayText, icon, openScreen)
};

class BottomTabButton : public Component {
public:
    Ref<Label> textLabel, buttonMarCountLabel;
    Ref<UISprite> icon;
    Ref<SceneObject> buttonMarkContainer; // the badge
    Ref<BounceAnimTransform> bounceAnim;  // beats until the player looks
    UIStyledItem::StyleSet selectedStyle, notSelectedStyle;
    FIELDS(BottomTabButton, Component, textLabel, buttonMarCountLabel, icon, buttonMarkContainer, bounceAnim,
           selectedStyle, notSelectedStyle)

    void Init(BottomTabController& controller, const TabDescriptor& tab);
    void SetTabSelected(bool selected);
    const TabDescriptor* Tab() const { return tab; }

    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void OnEnabled() override { Start(DoKeepMark()); }
    Routine DoKeepMark(); // boxes become ready while one looks
    void UpdateMark();    // how much waits there: new and better cues, boxes to open
    Ref<BottomTabController> controller;
    const TabDescriptor* tab = nullptr;
};

// The bar along the lower edge of the menu. It shows itself while one of its screens is on top.
class BottomTabController : public Component {
public:
    UIElementPool tabPool;
    Ref<KoruUIHorizontalLayout> horizontalLayout;
    Ref<SceneObject> mainContainer;
    std::vector<TabDescriptor> tabs;
    int defaultTabIndex = 0;
    int stagesTillMultiplayer = 4; // so many of the career before the rooms open
    Ref<UISprite> mainAnimWidget;  // a box on its way to the rooms
    FIELDS(BottomTabController, Component, tabPool, horizontalLayout, mainContainer, tabs, defaultTabIndex,
           stagesTillMultiplayer, mainAnimWidget)

    const TabDescriptor* GetTabForScreen(const std::string& screen) const;
    void OnButtonPress(const TabDescriptor& tab); // its screen alone is in the history then
    void ShowWonBox(LootBoxType boxType);         // flies into the tab where boxes are

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Init();
    void DetermineVisibility();
    bool IsMultiplayerOpen() const; // else it says when
    void DeterminePressedButton();
    void SetTabToSelected(const TabDescriptor* selected);
    BottomTabButton* ButtonOf(TabDescriptor::Type type) const;
    void TellOfNewBoxes(const TabDescriptor& tab);
    Routine DoShowWonBox();

    std::vector<int> toldSpaces; // of the boxes that have arrived since the list of boxes was shown

    Subscription pushes, pops;
};

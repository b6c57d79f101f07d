#pragma once

#include "boxes/LootBoxesDB.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class LootTestScreen;
class ScrollView;
class UISprite;
class UITabButton;

// A season of a box: opens one.
class LootTestLineButton : public Component {
public:
    Ref<Label> label;
    FIELDS(LootTestLineButton, Component, label)

    void Init(int season, std::function<void()> onClick);
    void ListOperations(OperationList& list) override;
    void OnClick() { onClick(); }

private:
    std::function<void()> onClick;
};

// A box, or the one that a sequence of matches gives next.
class LootTestLine : public Component {
public:
    Ref<Label> chestLabel;
    Ref<UISprite> chestSprite;
    UIElementPool buttonPool;
    Ref<SceneObject> lootBoxListContainer; // the steps through the sequence
    FIELDS(LootTestLine, Component, chestLabel, chestSprite, buttonPool, lootBoxListContainer)

    void Init(const BoxDescriptor& box, const BoxDescriptor::Variation& variation);
    void InitWithLootBoxList(const BoxDropRates& dropRates, LootTestScreen& screen);
    void ListOperations(OperationList& list) override;
    void OnNext() { Step(1); }
    void OnPrevious() { Step(-1); }
    void OnReset(); // what boxes still owe is forgotten, too

private:
    void Step(int by);
    void Show(const BoxDescriptor& box, const BoxDescriptor::Variation& variation);

    const BoxDropRates* dropRates = nullptr;
    Ref<LootTestScreen> screen;
};

// For developers: any box, opened for nothing, and how fast boxes open.
class LootTestScreen : public UILayer {
public:
    UIElementPool boxLinePool;
    Ref<ScrollView> scrollView;
    std::vector<Ref<UITabButton>> speeds; // as long as it takes, twice and four times as fast
    FIELDS(LootTestScreen, UILayer, boxLinePool, scrollView, speeds)

    static void Open();
    void ListOperations(OperationList& list) override;
    void OnBack();

    int lootBoxIndex = 0; // in a sequence

private:
    void OnCreated() override;
    void OnEnabled() override;
    void ShowSpeed();
};

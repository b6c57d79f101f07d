#pragma once

#include "boxes/Loot.h"
#include "screens/boxes/ChestLayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class UISprite;

// One thing from a box: a pile of money, cards of a cue, chalk. Small beside the box, or large as it is
// drawn.
class UIOpenCardsLootCard : public Component {
public:
    Ref<UISprite> glow, picture, cuePicture, levelFillSprite;
    Ref<Label> nameLabel, quantityLabel, qualityLabel, levelCollectedLabel, upgradeLabel;
    Ref<SceneObject> newContainer, qualityContainer, levelContainer;
    FIELDS(UIOpenCardsLootCard, Component, glow, picture, cuePicture, levelFillSprite, nameLabel,
           quantityLabel, qualityLabel, levelCollectedLabel, upgradeLabel, newContainer, qualityContainer,
           levelContainer)

    void Init(const LootElement& element);
    void ListOperations(OperationList& list) override;
    void Callback_OnClick();
    Routine DoAnimateFill(float delay, float duration); // the cards go into the bar of the cue's level
    Routine DoCountMoney(float duration);

private:
    void ShowLevel(const LootElement& element);
    int collectedBefore = 0, collectedNow = 0, needed = 0, money = 0;
    const PoolCueDefinition* cue = nullptr;
    const char* news = ""; // when the bar is full
};

// Opens a box card by card. All that is in it is the player's before the first one shows, so that he can
// leave at any time.
class UIOpenCardsLootScreen : public ChestLayer {
public:
    UIElementPool openedCardsPool; // drawn before; the others still stand in the chest
    Ref<UIOpenCardsLootCard> centerCard;
    Ref<UISprite> light;
    Ref<Label> countLabel, hintLabel;
    Ref<SceneObject> openAllButton, exitButtonContainer;
    // The first box ever opens card by card, unless it holds more than three such rows.
    int maxColumnsInRow = 3;
    float columnWidth = 148, rowHeight = 200;
    FIELDS(UIOpenCardsLootScreen, ChestLayer, openedCardsPool, centerCard, light, countLabel, hintLabel,
           openAllButton, exitButtonContainer, maxColumnsInRow, columnWidth, rowHeight)

    static void Open(const Loot& loot);
    void Show(const Loot& loot);
    void ListOperations(OperationList& list) override;
    void GoBack() override;
    void Callback_OnReset(); // a tap anywhere: it hastens what moves, else the next card comes
    void Draw();
    void
    CallbackCard_OnCardClicked(const PoolCueDefinition* cue); // once all are seen, its cue can be looked at
    void ButtonCallback_OnOpenAll();
    void Callback_OnExit();

private:
    void OnEnabled() override;
    void LayOut();
    void LayOutOpened();
    Routine DoArrive();
    Routine DoDraw(bool isOpening);
    Routine DoOpenAll();
    int Count() const { return static_cast<int>(loot.lootList.size()); }
    bool isAllSeen() const { return isOpen && drawn >= Count(); }

    Loot loot;
    int drawn = 0;      // the last of them is in the middle
    float tappedAt = 0; // real time
    bool isOpen = false;
};

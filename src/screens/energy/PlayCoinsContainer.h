#pragma once

#include "ui/widgets/UIElementPool.h"

#include "engine/core/Component.h"

class Label;
class TickProgressAnimation;
class UISprite;
class Widget;

// A place in the row of chips.
class PlayCoinsContainerCoin : public Component {
public:
    Ref<UISprite> coin;
    Ref<TickProgressAnimation> coinTick; // over it while this is the next chip to come
    FIELDS(PlayCoinsContainerCoin, Component, coin, coinTick)

    void Show(bool isFull, bool isComing);
};

// Energy as whole play chips, for what costs one: a place for each that a full bar has. Who has more of them,
// or need not pay, sees one and how many.
class PlayCoinsContainer : public Component {
public:
    UIElementPool coinsPool;
    Ref<Label> amountDisplayLabel, timeDisplayLabel;
    Ref<SceneObject> bubbleContainer;
    FIELDS(PlayCoinsContainer, Component, coinsPool, amountDisplayLabel, timeDisplayLabel, bubbleContainer)

    void Refresh();
    Widget* GetConsumedCoin() const; // where a chip leaves that is spent
    void SetLeaving(bool isOnItsWay);
    void ListOperations(OperationList& list) override;
    void OnClickAddEnergy();

private:
    void OnCreated() override;
    void OnEnabled() override { Refresh(); }
    void OnFrame(float) override { Refresh(); }
    void ShowBubble(int owned);

    std::vector<Ref<PlayCoinsContainerCoin>> coins;
    bool isLeaving = false; // one of them, and is the player's until it has arrived
};

#pragma once

#include "boxes/Loot.h"
#include "economy/SingleCurrencyPrice.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class FlipCardScreen;
class Label;
class UIOpenCardsLootCard;

// A card of the prize game, with its prize on the front.
class FlipCard : public Component {
public:
    Ref<UIOpenCardsLootCard> front;
    Ref<SceneObject> back, price;
    Ref<Label> costLabel;
    FIELDS(FlipCard, Component, front, back, price, costLabel)

    void Init(FlipCardScreen& screen, std::shared_ptr<LootElement> prize, Vector3 place);
    void SetFront(bool isFront);
    Routine DoTurn(bool isFront);
    void ListOperations(OperationList& list) override;
    void Callback_OnClick();

    std::shared_ptr<LootElement> lootElement;
    Vector3 desiredLocalPosition;
    bool isOpened = false;

private:
    Ref<FlipCardScreen> screen;
};

// Prizes lie on the table for a look, are turned over and shuffled. Some picks are free, each further one
// costs. What is picked is the player's before the card has turned.
class FlipCardScreen : public UILayer {
public:
    UIElementPool cardPool;
    Ref<UIOpenCardsLootCard> topCard;
    Ref<SceneObject> doneButton, waitForClickWidget;
    Ref<Label> hint;
    float cardPadding = 20;
    float maxSecondsWaitingForFirstClick = 3, maxSecondsWaitingForSecondClick = 2,
          maxSecondsWaitingForCardClick = 2;
    float moveToCenterDuration = 0.3f, moveToCenterDelay = 0.05f;
    SingleCurrencyPrice priceForCard{10, CurrencyType::korudollars};
    FIELDS(FlipCardScreen, UILayer, cardPool, topCard, doneButton, waitForClickWidget, hint, cardPadding,
           maxSecondsWaitingForFirstClick, maxSecondsWaitingForSecondClick, maxSecondsWaitingForCardClick,
           moveToCenterDuration, moveToCenterDelay, priceForCard)

    static void ShowAfterMatch(const std::string& tableName); // when players have this game, and such a table
    void Show(const FlipCardLoot& table);
    void OnCardClicked(FlipCard& card);
    void ListOperations(OperationList& list) override;
    void GoBack() override; // chance picks what he has not picked yet
    void Callback_OnWaitingForClickClicked() { isTapped = true; }
    void Callback_OnExit();

private:
    using Cards = std::vector<Ref<FlipCard>>;
    void Init();
    void OnEnabled() override; // goes on when a shop was open in between
    Routine DoTotalFlow();
    Routine DoOpen(Ref<FlipCard> card);
    Routine DoPickAndLeave();
    Routine DoExit();
    void Take(FlipCard& card);
    void ShowPrize(const LootElement& prize);
    Routine DoTurnAll(Cards cards, bool isFront);
    Routine DoShuffle(Cards cards); // turned over, to the middle, and out again to other places
    Routine DoWaitForClick(float maxSeconds);
    Cards Closed() const;
    bool isOver() const { return opened >= loot.numberOfCardsPlayerCanKeep; }
    void ShowHint();

    Loot loot;
    Cards cards;
    int opened = 0;
    bool isChoosing = false, isTapped = false, isLeaving = false;
};

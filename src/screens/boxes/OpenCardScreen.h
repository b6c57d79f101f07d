#pragma once

#include "screens/boxes/ChestLayer.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"

class SpriteEmitter;

// The card of the older opening: it counts from what the player had to what he has now.
class Cards3DUI : public UIOpenCardsLootCard {
public:
    Ref<Label> cardLevelLabel, seasonLabel;
    Ref<SceneObject> cardLevelContainer;
    Ref<SpriteEmitter> particles; // what flies into the bar
    FIELDS(Cards3DUI, UIOpenCardsLootCard, cardLevelLabel, seasonLabel, cardLevelContainer, particles)

    void SetLootElement(std::shared_ptr<const LootElement> shown);
    Routine DoShowFill(float duration, float delay); // on game time

private:
    void ShowValue(double value);

    int64_t Before() const; // what he had
    std::shared_ptr<const LootElement> element;
};

// The older way to open a box, for players whom a switch gives it: the chest waits for a touch before each
// card. All of it is the player's before the chest arrives.
class OpenCardScreen : public ChestLayer {
public:
    Ref<Cards3DUI> card;
    Ref<Label> countLabel, hintLabel;
    Ref<SceneObject> cardCountContainer;
    float countDelay = 0.5f, countDuration = 1.5f;
    FIELDS(OpenCardScreen, ChestLayer, card, countLabel, hintLabel, cardCountContainer, countDelay,
           countDuration)

    static void Open(const Loot& loot);
    void ListOperations(OperationList& list) override;
    void OnAreaClick();
    void GoBack() override; // what was not shown is his all the same

private:
    void OnEnabled() override;
    void ShowCount(int cardsLeft);
    Routine DoShowLootElements();
    Routine DoShowLootElement(std::shared_ptr<const LootElement> element);
    Routine DoWaitForClick();

    Loot loot;
    bool isClicked = false;
};

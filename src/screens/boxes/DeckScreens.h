#pragma once

#include "boxes/DeckCardsDB.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class DeckMainMenu;
class Label;
class UISprite;

// A deck card, with how far it is to its next level.
class DeckCard : public Component {
public:
    Ref<Label> typeLabel, nameLabel, shortDescriptionLabel, levelLabel, progressLabel;
    Ref<UISprite> progressSprite;
    Ref<SceneObject> deckMark, upgradeMark;
    FIELDS(DeckCard, Component, typeLabel, nameLabel, shortDescriptionLabel, levelLabel, progressLabel,
           progressSprite, deckMark, upgradeMark)

    void Init(const DeckCardDefinition& card);
    void ListOperations(OperationList& list) override;
    void OnCardClicked();

private:
    const DeckCardDefinition* cardDefinition = nullptr;
};

// All cards that make the cue better while they lie in the deck.
class DeckMainMenu : public UILayer {
public:
    UIElementPool cardsPool;
    FIELDS(DeckMainMenu, UILayer, cardsPool)

    static void Open();

private:
    void OnEnabled() override;
};

// One of them: what it is worth against the one of its kind in the deck; into the deck with it, or a level
// up.
class DeckCardMenu : public UILayer {
public:
    Ref<DeckCard> card;
    Ref<Label> descriptionLabel;
    Ref<SceneObject> selectButton, upgradeButton;
    UIElementPool statLines; // of the cue that everybody has, with the deck
    FIELDS(DeckCardMenu, UILayer, card, descriptionLabel, selectButton, upgradeButton, statLines)

    void Show(const DeckCardDefinition& definition);
    void ListOperations(OperationList& list) override;
    void OnSelectedPressed();
    void OnUpgradeClicked();

private:
    void RefreshUI();
    void ShowStats();
    const DeckCardDefinition* cardDefinition = nullptr;
};

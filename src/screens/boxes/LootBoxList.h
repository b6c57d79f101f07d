#pragma once

#include "engine/core/Event.h"
#include "screens/boxes/ChestDescription.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class LootBoxSpace;
class UISprite;

// A box on its button. What a touch does follows from its state.
class LootBoxListItem : public Component {
public:
    Ref<UISprite> boxSprite, timerFill;
    Ref<Label> headlineLabel, lineLabel, emptyLabel, stackedLabel;
    Ref<SceneObject> boxParts, emptyParts, emptyMark, readyParts, timerParts, stackedParts;
    FIELDS(LootBoxListItem, Component, boxSprite, timerFill, headlineLabel, lineLabel, emptyLabel,
           stackedLabel, boxParts, emptyParts, emptyMark, readyParts, timerParts, stackedParts)

    void Init(std::shared_ptr<ChestDescriptionBase> description);
    bool MayOpenWonBox() const; // in one of the places, and nothing keeps it closed
    bool IsWonBoxOpening() const;
    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void OnFrame(float) override { Refresh(); }
    void Refresh();
    std::shared_ptr<ChestDescriptionBase> chest;
};

// The free box, the one for potted balls, and the places with the boxes that were won.
class LootBoxList : public Component {
public:
    UIElementPool giftPool, slotPool;
    Ref<SceneObject> line; // between them
    FIELDS(LootBoxList, Component, giftPool, slotPool, line)

    void Init();

private:
    void OnEnabled() override;
    void OnDisabled() override { boxAdded = {}; }
    Subscription boxAdded;
};

// The box that brings a new cue for certain, wherever the player thinks of cues. Gone once he has opened it.
class NewCueBox : public Component {
public:
    Ref<LootBoxListItem> box;
    FIELDS(NewCueBox, Component, box)

    static LootBoxSpace* Place(); // of the first that opens or can begin to; none without one

private:
    void OnEnabled() override { Refresh(); }
    void OnFrame(float) override { Refresh(); }
    void Refresh();
    const LootBoxSpace* shown = nullptr;
};

// Boxes that are sold.
class PurchasableChestContainer : public Component {
public:
    struct ChestsSet {
        std::string name;
        std::vector<PurchasableChest::Offer> chests;
        FIELDS(ChestsSet, NoBase, name, chests)
    };
    UIElementPool elements;
    std::vector<PurchasableChest::Offer> chests;
    std::vector<ChestsSet> chestSets; // a switch names one of them in place of the usual
    FIELDS(PurchasableChestContainer, Component, elements, chests, chestSets)

    const std::vector<PurchasableChest::Offer>& GetChests() const;

private:
    void OnEnabled() override;
};

#pragma once

#include "boxes/LootBoxesDB.h"

#include <memory>

class ChalkDefinition;
class PoolCueDefinition;
struct DeckCardDefinition;

// One thing that was in a box, with what the player had of it before: screens count up from there.
struct LootElement {
    LootElement() = default;
    LootElement(LootElementType type, int quantity);
    LootElement(const PoolCueDefinition& cue, int quantity);
    LootElement(const ChalkDefinition& chalk, int quantity);
    LootElement(const DeckCardDefinition& deckCard, int quantity);

    LootElementType elementType = LootElementType::Coins;
    int quantity = 0;
    const PoolCueDefinition* cue = nullptr;
    const ChalkDefinition* chalk = nullptr;
    const DeckCardDefinition* deckCard = nullptr;

    bool wasCueOwned = false, wasUpgradeAvailable = false;
    int collectedCardsAtStart = 0; // of the cue towards its next level, else all of them
    int64_t coinsAtStart = 0, cashAtStart = 0;

    bool isCurrency() const { return elementType < LootElementType::Cue; }
    bool isNew() const { return !wasCueOwned; }

    // Once: a second call gives nothing more.
    void GiveLootToPlayer();
    bool isCollected = false; // the player has seen it; for screens

private:
    bool isGiven = false;
};

// What was in a box. Screens and the box share the elements.
struct Loot {
    std::vector<std::shared_ptr<LootElement>> lootList;
    const BoxDescriptor* box = nullptr;
    LootBoxSubtype variationIndex = LootBoxSubtype::Normal;
    int season = 0;
    int rows = 0, columns = 0, numberOfCardsPlayerCanKeep = 0; // of cards to turn over

    template<class... Arguments> void Add(Arguments&&... arguments) {
        lootList.push_back(std::make_shared<LootElement>(std::forward<Arguments>(arguments)...));
    }
    void GiveLootToPlayer() const;
    std::vector<const PoolCueDefinition*> NewCues() const; // that it has made the player's
};

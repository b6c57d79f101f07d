/*
 * Turns what a box holds into elements and hands them to the player. The constructors note what
 * the player has at that moment, so elements must be made before any loot is given.
 * Loot::GiveLootToPlayer then walks the list, and each element adds to the wallet or the
 * collection that its type selects. NewCues compares the noted state with the present one, so it
 * finds something only afterwards.
 */
#include "boxes/Loot.h"

#include "boxes/DeckCardsDB.h"
#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>
#include <utility>

LootElement::LootElement(LootElementType type, int quantity) : elementType(type), quantity(quantity) {
    const WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    coinsAtStart = wallet.CurrencyCount(CurrencyType::coins);
    cashAtStart = wallet.CurrencyCount(CurrencyType::korudollars);
}

LootElement::LootElement(const PoolCueDefinition& cue, int quantity)
    : LootElement(LootElementType::Cue, quantity) {
    this->cue = &cue;
    wasCueOwned = cue.isOwned();
    wasUpgradeAvailable = cue.canBeUpgraded();
    collectedCardsAtStart = cue.collectableItem().currentLevelCollectedCount;
}

LootElement::LootElement(const ChalkDefinition& chalk, int quantity)
    : LootElement(LootElementType::Chalk, quantity) {
    this->chalk = &chalk;
    collectedCardsAtStart = chalk.numOwned();
}

LootElement::LootElement(const DeckCardDefinition& deckCard, int quantity)
    : LootElement(LootElementType::DeckCard, quantity) {
    this->deckCard = &deckCard;
    collectedCardsAtStart = deckCard.numOwned();
}

void LootElement::GiveLootToPlayer() {
    // The flag is set before anything is added, so an element shared by several holders gives
    // once, whoever calls first.
    if (std::exchange(isGiven, true)) return;
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    switch (elementType) {
    case LootElementType::Coins:
        return wallet.AddCurrency(CurrencyType::coins, quantity);
    case LootElementType::Cash:
        return wallet.AddCurrency(CurrencyType::korudollars, quantity);
    case LootElementType::Cue:
        return cue->AddCardsToCollection(quantity, false);
    case LootElementType::Chalk:
        return chalk->SetNumOwned(chalk->numOwned() + quantity);
    case LootElementType::DeckCard:
        return deckCard->SetNumOwned(deckCard->numOwned() + quantity);
    }
}

// A cue counts when it was not owned at the start and is owned now; two elements of one cue give
// one entry. Elements without a cue pass isNew() too, hence the pointer test first.
std::vector<const PoolCueDefinition*> Loot::NewCues() const {
    std::vector<const PoolCueDefinition*> cues;
    for (const auto& element : lootList)
        if (element->cue && element->isNew() && element->cue->isOwned() &&
            !std::ranges::count(cues, element->cue))
            cues.push_back(element->cue);
    return cues;
}

void Loot::GiveLootToPlayer() const {
    for (const auto& element : lootList)
        element->GiveLootToPlayer();
}

/*
 * Shows deck cards as a list and one of them in detail, where it can be put into the deck or
 * raised a level. A click on a DeckCard hands its definition to DeckCardMenu::Show, which stores
 * it, pushes the menu and fills it. Both screens draw cards through DeckCard::Init. After a press
 * the menu reads everything again from the definition, so it keeps no copy of level or deck state.
 */
#include "screens/boxes/DeckScreens.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "screens/cues/CueCards.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(DeckCard)
DESCRIBED(DeckMainMenu)
DESCRIBED(DeckCardMenu)

// ---- A card ----

void DeckCard::ListOperations(OperationList& list) { list.Add("OnCardClicked", &DeckCard::OnCardClicked); }

void DeckCard::OnCardClicked() {
    if (auto* menu = NavigationManager::instance()->GetObject<DeckCardMenu>(); menu && cardDefinition)
        menu->Show(*cardDefinition);
}

void DeckCard::Init(const DeckCardDefinition& card) {
    // The pointer is kept for the click, so the definition has to outlive this card. Until Init
    // has run it is null and a click does nothing.
    cardDefinition = &card;
    const int held = card.cardsCollectedForCurrentLevel(), needed = card.cardsTotalNeededForCurrentLevel();
    Loc::ChangeText(typeLabel, L10N(std::string(EnumText(card.type))));
    Loc::ChangeText(nameLabel, L10N(card.name));
    const std::string words = card.shortDescription();
    // Without a line break find gives npos, and substr then keeps the whole text.
    UITools::ChangeText(shortDescriptionLabel, words.substr(0, words.find('\n'))); // what it does, not when
    // Levels count from 0 but are shown from 1: level 0 reads "Level 1".
    Loc::ChangeText(levelLabel,
                    card.isOwned() ? Loc::Format("Level {0}", card.level() + 1) : L10N("Not found yet"));
    Loc::ChangeText(progressLabel, Loc::Format("{0}/{1}", held, needed));
    // The bar stops at full while the label does not: 15 held of 10 needed fills 1 and reads
    // 15/10. With nothing needed the bar is full, which also avoids a division by zero.
    UITools::SetFill(progressSprite,
                     needed > 0 ? std::min(1.0f, static_cast<float>(held) / static_cast<float>(needed)) : 1);
    UITools::SetActive(deckMark, card.isDeck());
    UITools::SetActive(upgradeMark, card.canBeUpgraded());
}

// ---- All of them, kind by kind ----

void DeckMainMenu::Open() { NavigationManager::Open<DeckMainMenu>(); }

void DeckMainMenu::OnEnabled() {
    auto cards = DeckCardsDB::instance()->GetCards([](const DeckCardDefinition&) { return true; });
    // A stable sort keeps the database's order among cards of one type.
    std::ranges::stable_sort(cards, {}, &DeckCardDefinition::type);
    cardsPool.ClearPool(false);
    for (const DeckCardDefinition* definition : cards)
        if (auto* card = cardsPool.NextElement<DeckCard>()) card->Init(*definition);
    cardsPool.HideUnused();
}

// ---- One of them ----

void DeckCardMenu::ListOperations(OperationList& list) {
    list.Add("OnSelectedPressed", &DeckCardMenu::OnSelectedPressed);
    list.Add("OnUpgradeClicked", &DeckCardMenu::OnUpgradeClicked);
    UILayer::ListOperations(list);
}

void DeckCardMenu::Show(const DeckCardDefinition& definition) {
    // Has to be set before RefreshUI, which reads it without a test.
    cardDefinition = &definition;
    NavigationManager::instance()->Push(this, true);
    RefreshUI();
}

// What the card would change: in the place of its like, or, where it lies there already, with its next level.
void DeckCardMenu::ShowStats() {
    const DeckCardsDB& deck = *DeckCardsDB::instance();
    const auto worth = [](const DeckCardDefinition& each, int level, CuProperty property) {
        float sum = 0;
        // The level is an index here, so it must have an entry. That is why level() + 1 is asked
        // for only after canBeUpgraded.
        for (const auto& stat : each.deckCardStats.upgradeableStats[static_cast<size_t>(level)].stats)
            if (stat.type == property) sum += stat.value;
        return sum;
    };
    const auto alike = deck.GetCards([this](const DeckCardDefinition& each) {
        return each.isDeck() && each.type == cardDefinition->type;
    });
    const PoolCueConfig& catalogue = *PoolCueConfig::instance();
    statLines.ClearPool(false);
    for (const auto& [property] : catalogue.displayProperties)
        if (auto* line = statLines.NextElement<CueStatLine>()) {
            const float own = worth(*cardDefinition, cardDefinition->level(), property);
            float change = 0;
            // With a worth of 5 against 3 for the first deck card of its type, the change is 2;
            // with no such card it is the full 5. For a card already in the deck whose next level
            // is worth 7, it is 7 - 5 = 2, or 0 when it can't be upgraded.
            if (!cardDefinition->isDeck())
                change = own - (alike.empty() ? 0 : worth(*alike.front(), alike.front()->level(), property));
            else if (cardDefinition->canBeUpgraded())
                change = worth(*cardDefinition, cardDefinition->level() + 1, property) - own;
            line->ShowChange(catalogue.GetDefaultCue()->GetDisplayProperties(property) +
                                 deck.GetDisplayProperties(property),
                             change);
        }
    statLines.HideUnused();
}

void DeckCardMenu::RefreshUI() {
    ShowStats();
    card->Init(*cardDefinition);
    UITools::ChangeText(descriptionLabel, cardDefinition->description());
    UITools::SetActive(selectButton, cardDefinition->isOwned() && !cardDefinition->isDeck());
    UITools::SetActive(upgradeButton, cardDefinition->canBeUpgraded());
}

void DeckCardMenu::OnSelectedPressed() {
    cardDefinition->SetInDeck(true);
    RefreshUI();
}

void DeckCardMenu::OnUpgradeClicked() {
    if (cardDefinition->canBeUpgraded()) cardDefinition->Upgrade();
    RefreshUI();
}

#include "economy/CollectableItemsManager.h"

#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

#include <algorithm>

namespace {

ProtoModels::CollectableItemsModel& Model() {
    return KoruPlayerSettings::instance()->model.Complete(
        [](auto& player) -> auto& { return FindOrMake(player.collectableItems); });
}

} // namespace

CollectableItemsManager::Item& CollectableItemsManager::GetItem(const std::string& name) {
    return FindOrMake(Model().items, &Item::name, name, [this] { Save(); });
}

CollectableItemsManager::ConsumableChalk& CollectableItemsManager::GetChalk(const std::string& name) {
    auto& chalks = FindOrMake(Model().consumableChalks).chalks;
    return FindOrMake(chalks, &ConsumableChalk::name, name, [this] { Save(); });
}

ProtoModels::CollectableItemsModel::TimeLimitedCards& CollectableItemsManager::TimeLimitedCards() {
    return FindOrMake(Model().timeLimitedCards);
}

ProtoModels::CollectableItemsModel::TimeLimitedCard& CollectableItemsManager::GetTimeLimitedCard(int place) {
    auto& cards = TimeLimitedCards().cards;
    while (cards.size() <= static_cast<size_t>(place))
        cards.AddNew();
    return *cards[static_cast<size_t>(place)];
}

bool CollectableItemsManager::IsCardInDeck(const std::string& name) {
    const auto& deck = FindOrMake(Model().cardDeck).items;
    return std::ranges::find(deck, name) != deck.end();
}

void CollectableItemsManager::AddCardToDeck(const std::string& name) {
    if (IsCardInDeck(name)) return;
    Model().cardDeck->items.Add(name);
    Save();
}

void CollectableItemsManager::RemoveCardFromDeck(const std::string& name) {
    if (std::erase(FindOrMake(Model().cardDeck).items.Elements(), name)) Save();
}

void CollectableItemsManager::Clear() {
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.collectableItems = nullptr; });
}

void CollectableItemsManager::Save() { KoruPlayerSettings::instance()->Save(); }

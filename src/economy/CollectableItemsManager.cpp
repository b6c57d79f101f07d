#include "economy/CollectableItemsManager.h"

#include "records/FindOrMake.h"

#include <algorithm>

using Collected = ProtoModels::CollectableItemsModel;

namespace {

template<class Find> const auto& InCollection(Find find) {
    return KoruPlayerSettings::instance()->model.Complete([&](auto& player) -> auto& {
        return find(FindOrMake(player.collectableItems));
    });
}

const auto& Deck() {
    return InCollection([](Collected & all) -> auto& { return FindOrMake(all.cardDeck); });
}

} // namespace

const Collected::Item& CollectableItemsManager::GetItem(const std::string& name) {
    return InCollection(
        [&](Collected& all) -> Item& { return FindOrMake(all.items, &Item::name, name, [] {}); });
}

const Collected::ConsumableChalk& CollectableItemsManager::GetChalk(const std::string& name) {
    return InCollection([&](Collected& all) -> ConsumableChalk& {
        return FindOrMake(FindOrMake(all.consumableChalks).chalks, &ConsumableChalk::name, name, [] {});
    });
}

const Collected::TimeLimitedCards& CollectableItemsManager::TimeLimitedCards() {
    return InCollection([](Collected & all) -> auto& { return FindOrMake(all.timeLimitedCards); });
}

const Collected::TimeLimitedCard& CollectableItemsManager::GetTimeLimitedCard(int place) {
    return InCollection([&](Collected & all) -> auto& {
        auto& cards = FindOrMake(all.timeLimitedCards).cards;
        while (cards.size() <= static_cast<size_t>(place))
            cards.AddNew();
        return *cards[static_cast<size_t>(place)];
    });
}

bool CollectableItemsManager::IsCardInDeck(const std::string& name) {
    const auto& cards = Deck().items;
    return std::ranges::find(cards, name) != cards.end();
}

void CollectableItemsManager::AddCardToDeck(const std::string& name) {
    if (!IsCardInDeck(name)) Change(Deck(), [&](auto& deck) { deck.items.Add(name); });
}

void CollectableItemsManager::RemoveCardFromDeck(const std::string& name) {
    if (IsCardInDeck(name)) Change(Deck(), [&](auto& deck) { std::erase(deck.items.Elements(), name); });
}

void CollectableItemsManager::Clear() {
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.collectableItems = nullptr; });
}

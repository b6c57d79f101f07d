#pragma once

#include "foundation/core/Singleton.h"
#include "records/models/CollectableItemsModel.h"

#include <string>

// What the player has collected: cues and cards by their names, chalk, and the deck; and what the shop of the
// day has put out for him. It lives in the player's record; an entry is made when first asked for. Whoever
// changes one calls Save. Ask anew each time: the record may be replaced.
class CollectableItemsManager : public Singleton<CollectableItemsManager> {
public:
    using Item = ProtoModels::CollectableItemsModel::Item;
    using ConsumableChalk = ProtoModels::CollectableItemsModel::ConsumableChalk;

    Item& GetItem(const std::string& name);
    ConsumableChalk& GetChalk(const std::string& name);
    ProtoModels::CollectableItemsModel::TimeLimitedCards& TimeLimitedCards();
    ProtoModels::CollectableItemsModel::TimeLimitedCard& GetTimeLimitedCard(int place);

    bool IsCardInDeck(const std::string& name);
    void AddCardToDeck(const std::string& name);
    void RemoveCardFromDeck(const std::string& name);

    void Clear(); // everything
    void Save();
};

#pragma once

#include "foundation/core/Singleton.h"
#include "records/models/CollectableItemsModel.h"

#include <string>

// What the player has collected: cues and cards by their names, and chalk. It lives in the player's record;
// an entry is made when first asked for. Whoever changes one calls Save.
class CollectableItemsManager : public Singleton<CollectableItemsManager> {
public:
    using Item = ProtoModels::CollectableItemsModel::Item;
    using ConsumableChalk = ProtoModels::CollectableItemsModel::ConsumableChalk;

    Item& GetItem(const std::string& name);
    ConsumableChalk& GetChalk(const std::string& name);
    void Save();
};

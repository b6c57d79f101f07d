#pragma once

#include "foundation/records/Kept.h"
#include "records/models/goods/OwnedItemsDAO.h"

#include <string>

// What the player has bought to keep, for good or for a time, each under its name. It has a file of its own;
// every operation saves, and `items.Change` edits one that is there.
class OwnedItems {
public:
    using OwnedItemDAO = ProtoModels::OwnedItemDAO;
    explicit OwnedItems(std::string filename) : items(std::move(filename)) {}

    // An item that cannot be stockpiled is there once, however often it is added. Answers the item.
    const OwnedItemDAO& AddToOwned(const std::string& name, bool canStockpile);

    void RemoveOneItemFromOwned(const std::string& name);
    void RemoveAllItemsFromOwnedWithName(const std::string& name);

    const OwnedItemDAO* GetItemWithName(std::string_view name) const; // the first of them, or none
    bool isOwned(std::string_view name) const { return GetItemWithName(name); }
    int GetNumberOfItemsOwned(const std::string& name) const;

    Kept<ProtoModels::OwnedItemsDAO> items;
};

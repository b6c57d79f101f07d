#pragma once

#include "records/models/OwnedItemsDAO.h"

#include <memory>
#include <string>

// What the player has bought to keep, for good or for a time, each under its name. It has a file of its own.
class OwnedItems {
public:
    using OwnedItemDAO = ProtoModels::OwnedItemDAO;
    explicit OwnedItems(const std::string& filename);

    const OwnedItemDAO* GetItemWithName(const std::string& name) const; // the first of them, or none
    bool isOwned(const std::string& name) const { return GetItemWithName(name) != nullptr; }

private:
    const std::shared_ptr<const ProtoModels::OwnedItemsDAO> ownedItems;
};

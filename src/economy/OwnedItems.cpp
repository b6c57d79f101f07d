#include "economy/OwnedItems.h"

#include "foundation/core/RecordFolder.h"
#include "records/ProtoIO.h"

#include <algorithm>

namespace {

std::shared_ptr<const ProtoModels::OwnedItemsDAO> Load(const std::string& filename) {
    RecordFolder::Open();
    auto items = ProtoIO::LoadFromFile<ProtoModels::OwnedItemsDAO>(filename);
    return items ? items : std::make_shared<ProtoModels::OwnedItemsDAO>();
}

} // namespace

OwnedItems::OwnedItems(const std::string& filename) : ownedItems(Load(filename)) {}

const OwnedItems::OwnedItemDAO* OwnedItems::GetItemWithName(const std::string& name) const {
    const auto& items = ownedItems->ownedItems;
    const auto found = std::ranges::find_if(items, [&](const auto& item) { return item->name == name; });
    return found == items.end() ? nullptr : found->get();
}

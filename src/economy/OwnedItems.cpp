#include "economy/OwnedItems.h"

#include <algorithm>

namespace {

auto WithName(std::string_view name) {
    return [name](const std::shared_ptr<OwnedItems::OwnedItemDAO>& item) { return item->name == name; };
}

} // namespace

const OwnedItems::OwnedItemDAO& OwnedItems::AddToOwned(const std::string& name, bool canStockpile) {
    if (const OwnedItemDAO* owned = canStockpile ? nullptr : GetItemWithName(name)) return *owned;
    items.Change([&](auto& changed) { changed.ownedItems.AddNew().name = name; });
    return *items->ownedItems.back();
}

void OwnedItems::RemoveOneItemFromOwned(const std::string& name) {
    if (!isOwned(name)) return;
    items.Change([&](auto& changed) {
        auto& all = changed.ownedItems.Elements();
        all.erase(std::ranges::find_if(all, WithName(name)));
    });
}

void OwnedItems::RemoveAllItemsFromOwnedWithName(const std::string& name) {
    if (isOwned(name))
        items.Change([&](auto& changed) { std::erase_if(changed.ownedItems.Elements(), WithName(name)); });
}

const OwnedItems::OwnedItemDAO* OwnedItems::GetItemWithName(std::string_view name) const {
    const auto found = std::ranges::find_if(items->ownedItems, WithName(name));
    return found == items->ownedItems.end() ? nullptr : found->get();
}

int OwnedItems::GetNumberOfItemsOwned(const std::string& name) const {
    return static_cast<int>(std::ranges::count_if(items->ownedItems, WithName(name)));
}

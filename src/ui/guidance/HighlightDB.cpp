/*
 * Keeps the enabled items in lists under their names, in the order they came, so that a name leads
 * to a widget and its tap. An item enters its list when enabled and leaves it when disabled, found
 * by its name both times.
 */
#include "ui/guidance/HighlightDB.h"

#include "engine/widgets/Widget.h"

#include <algorithm>

DESCRIBED(HighlightableItem)

void HighlightableItem::OnEnabled() { HighlightDB::instance()->OnItemEnabled(*this); }
void HighlightableItem::OnDisabled() { HighlightDB::instance()->OnItemDisabled(*this); }
Widget* HighlightableItem::GetWidget() const { return Get<Widget>(); }

void HighlightableItem::OnClick() {
    // A copy is called, since the callback may clear or replace onClick while it runs.
    if (const auto tapped = onClick) tapped();
}

const HighlightDB::ItemsList* HighlightDB::GetItemsList(const std::string& name) const {
    const auto found = items.find(name);
    return found == items.end() ? nullptr : &found->second;
}

HighlightableItem* HighlightDB::GetItem(const std::string& name) const {
    const ItemsList* list = GetItemsList(name);
    return list && !list->items.empty() ? list->items.front().Get() : nullptr;
}

void HighlightDB::OnItemEnabled(HighlightableItem& item) {
    auto& list = items[item.name].items;
    if (std::ranges::find(list, &item, &Ref<HighlightableItem>::Get) == list.end()) list.push_back(&item);
}

void HighlightDB::OnItemDisabled(HighlightableItem& item) {
    // References whose object is gone leave too; the list itself stays, even when empty.
    if (const auto found = items.find(item.name); found != items.end())
        std::erase_if(found->second.items, [&](const auto& each) { return !each || each == &item; });
}

#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Pointer.h"
#include "foundation/core/Singleton.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class Widget;

// Lets guidance find a widget by its name while it is shown, and hear when it is tapped.
class HighlightableItem : public Component, public PointerListener {
public:
    std::string name;
    FIELDS(HighlightableItem, Component, name)

    std::function<void()> onClick; // beside what the widget does itself
    void OnClick() override;
    void OnReturn() { onClick = nullptr; }
    Widget* GetWidget() const;

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

// All of them that are shown now, the first that came being the first.
class HighlightDB : public Singleton<HighlightDB> {
public:
    struct ItemsList {
        std::vector<Ref<HighlightableItem>> items;
    };
    const ItemsList* GetItemsList(const std::string& name) const; // none before the first of that name
    HighlightableItem* GetItem(const std::string& name) const;
    void OnItemEnabled(HighlightableItem& item);
    void OnItemDisabled(HighlightableItem& item);

private:
    std::map<std::string, ItemsList> items;
};

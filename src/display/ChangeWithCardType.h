#pragma once

#include "economy/CollectableCardType.h"
#include "ui/style/UIStyledItem.h"

// A look that tells how rare a player's cue is.
struct ChangeWithCardType {
    Ref<UIStyledItem> styledItem;
    std::string nameTemplate; // of the style, with "{0}" for the rarity
    FIELDS(ChangeWithCardType, NoBase, styledItem, nameTemplate)

    void Apply(CollectableCardType type) const;
};

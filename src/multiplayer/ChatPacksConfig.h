#pragma once

#include "base/Color.h"
#include "economy/SingleCurrencyPrice.h"
#include "foundation/core/AssetSingleton.h"
#include "foundation/localisation/L10NString.h"

#include <string>
#include <vector>

// Phrases for the chat that the player can buy, some at a time.
struct ChatPackInfo {
    std::string name;
    std::vector<std::string> chatPackMessages;
    SingleCurrencyPrice cost;
    Color topColor;
    FIELDS(ChatPackInfo, NoBase, name, chatPackMessages, cost, topColor)

    L10NString L10NName() const { return L10N(name); }
    bool isBought() const;
    bool Buy() const; // false when there is not enough money, or it is the player's already
};

class ChatPacksConfig : public AssetSingleton<ChatPacksConfig> {
public:
    std::vector<ChatPackInfo> packs;
    FIELDS(ChatPacksConfig, DataAsset, packs)

    std::vector<std::string> BoughtMessages() const; // what the chat offers beside its own
};

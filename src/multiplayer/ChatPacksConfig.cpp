#include "multiplayer/ChatPacksConfig.h"

#include "economy/PlayerInventory.h"

DESCRIBED(ChatPacksConfig)

bool ChatPackInfo::isBought() const { return PlayerInventory::instance()->IsOwned("chat " + name); }

bool ChatPackInfo::Buy() const {
    if (isBought() || !cost.Pay()) return false;
    PlayerInventory::instance()->BuyItem("chat " + name, false);
    return true;
}

std::vector<std::string> ChatPacksConfig::BoughtMessages() const {
    std::vector<std::string> all;
    for (const ChatPackInfo& pack : packs)
        if (pack.isBought()) all.insert(all.end(), pack.chatPackMessages.begin(), pack.chatPackMessages.end());
    return all;
}

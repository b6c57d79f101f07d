/*
 * Offers the configured chat packs as a row of cards and sells them. Whenever the display is
 * enabled it takes its cards from the pool again and gives each one its pack through Init. A card
 * keeps only a pointer to the pack, so the configuration's list must not be rebuilt while cards
 * can be pressed.
 */
#include "screens/online/ChatPacksDisplay.h"

#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/ScrollView.h"
#include "multiplayer/ChatPacksConfig.h"
#include "screens/goods/Purse.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(ChatPack)
DESCRIBED(ChatPacksDisplay)
DESCRIBED(ChatPacksEntry)

void ChatPack::ListOperations(OperationList& list) { list.Add("Buy", &ChatPack::Buy); }

void ChatPack::Init(const ChatPackInfo& info) {
    packInfo = &info;
    Loc::ChangeText(topLabel, info.L10NName());
    UITools::SetColor(topSprite, info.topColor);
    UITools::ChangeText(buyButtonCost, info.cost.ToPriceString());
    messages.ClearPool(false);
    for (const std::string& text : info.chatPackMessages)
        Loc::ChangeText(Ref<Label>(messages.NextElement<Label>()), L10N(text));
    // Has to follow the loop: a card that showed a longer pack before would otherwise keep the old
    // phrases at its end.
    messages.HideUnused();
    Show();
}

void ChatPack::Show() {
    UITools::SetActive(buyButton, !packInfo->isBought());
    UITools::SetActive(ownedLabel, packInfo->isBought());
}

void ChatPack::Buy() {
    // The shop opens only when the purchase failed and the pack is still not owned, so pressing
    // for an owned pack does not send the player there.
    if (!packInfo->Buy() && !packInfo->isBought()) ShowShopFor(packInfo->cost);
    Show();
}

void ChatPacksEntry::ListOperations(OperationList& list) {
    list.Add("OpenChatPacks", &ChatPacksEntry::OpenChatPacks);
}

void ChatPacksDisplay::ListOperations(OperationList& list) {
    list.Add("OnCancel", &ChatPacksDisplay::OnCancel);
}

void ChatPacksDisplay::Open() { NavigationManager::Open<ChatPacksDisplay>(); }

void ChatPacksDisplay::OnCancel() { NavigationManager::instance()->Pop(); }

void ChatPacksDisplay::OnEnabled() {
    packs.ClearPool(false);
    for (const ChatPackInfo& info : ChatPacksConfig::instance()->packs)
        if (auto* card = packs.NextElement<ChatPack>()) card->Init(info);
    packs.HideUnused();
    const InterfaceRoot* root = InterfaceRoot::Current();
    // Three cards need 400 * 3 + 28 = 1228. A root 1200 wide starts the alignment, one of exactly
    // 1228 does not.
    if (root && root->Width() < static_cast<float>(400 * packs.usedCount() + 28))
        Start(UITools::DoAlignToLeftOnScroll(row, scrollView, 24, 3)); // it has no room
}

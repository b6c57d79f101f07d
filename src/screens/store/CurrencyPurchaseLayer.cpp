/*
 * Runs the shop where packs and the free gift bring money of the game. Show picks the tab, title
 * and extras for the currency asked for, then pushes the layer; a tab fills itself from the
 * product list when it is enabled and again after a purchase response. The tabs ask the layer
 * whether boxes take up room, and the pack buttons ask it what the money is for. The hold on
 * syncing lasts from OnEnabled to OnDisabled.
 */
#include "screens/store/CurrencyPurchaseLayer.h"

#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/SpriteEmitter.h"
#include "engine/widgets/TableLayout.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"
#include "screens/goods/Purse.h"
#include "screens/store/CouponLayer.h"
#include "social/cloud/SnapshotSyncManager.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/SettingsUI.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <climits>
#include <utility>

DESCRIBED(FreeCoinsButton)
DESCRIBED(CurrencyPurchaseTab)
DESCRIBED(CurrencyPurchaseLayer)

// ---- The gift ----

void FreeCoinsButton::ListOperations(OperationList& list) { list.Add("OnClick", &FreeCoinsButton::OnClick); }

void FreeCoinsButton::OnFrame(float) {
    const WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    UITools::ChangeText(amountLabel, WalletManager::FreeCoins());
    const bool isThere = wallet.isNextCoinsActive();
    Loc::ChangeText(coinText,
                    isThere ? L10N("Free")
                            : Loc::StrNotLoc(KoruFormat::FormatTimeSpan(wallet.TimeTillNextCoinsActive())));
    UITools::ChangeStyle(Ref<Widget>(coinText.Get()), isThere ? "Text.Gain" : "Text.Second");
    const int collected = KoruPlayerSettings::instance()->Model().timesCollectedFreeCoins;
    // With the default limit of 10 the arrow still shows after 9 collections and is gone after the
    // tenth. CurrencyPurchaseLayer::Show clears isWanted when the shop is opened for another
    // currency.
    UITools::SetActive(arrow, isThere && isWanted && collected < maxTimesToShowCollectCoins);
}

void FreeCoinsButton::OnClick() {
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    // The wallet decides at the click whether the gift is due, whatever the label said last.
    if (wallet.CollectFreeCoins()) {
        FlyToPurse(particles, ConfigBase::instance()->freeCoinsCurrencyType);
        return UISounds::Play("coins");
    }
    const L10NString money =
        SettingsUI::instance()->GetL10NString(EnumText(ConfigBase::instance()->freeCoinsCurrencyType));
    BrisaDialog::instance()->Tell(Loc::Format("free {0} unavailable", money).ToTitle(),
                                  Loc::Format("Free {0} available again for collection in {1}", money,
                                              KoruFormat::FormatTimeSpan(wallet.TimeTillNextCoinsActive())));
}

// ---- A page ----

void CurrencyPurchaseTab::OnEnabled() {
    // The response is ignored, so a failed purchase refills the page too. Fill below runs without
    // waiting for the inventory; the buttons update their own prices when a query completes.
    purchases = InAppPurchase::instance()->onPurchased.Subscribe([this](const auto&) { Fill(); });
    InAppPurchase::instance()->QueryInventory();
    Fill();
}

void CurrencyPurchaseTab::Fill() {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (table && root) table->columns = root->Width() < 1040 ? 3 : 4;
    pool.ClearPool(false);
    // Above the boxes there is room for one row, which the gift begins.
    const int most = !table || !store || !store->ShowsBoxes()   ? INT_MAX
                     : itemType == InAppObject::ItemType::Coins ? table->columns - 1
                                                                : table->columns;
    for (const InAppObject& item : InAppPurchase::instance()->products)
        if (store && pool.usedCount() < most && item.canBeDisplayedInShop() &&
            (onlyGifts ? item.freeItem : item.type == itemType))
            if (auto* button = pool.NextElement<CurrencyPurchaseButton>()) button->Init(*store, item);
    pool.HideUnused();
    pool.RepositionTable(false);
}

// ---- The shop ----

void CurrencyPurchaseLayer::ListOperations(OperationList& list) {
    PackShop::ListOperations(list);
    list.Add("OnCoupon", &CurrencyPurchaseLayer::OnCoupon);
}

void CurrencyPurchaseLayer::Show(CurrencyType currency, const L10NString& title,
                                 std::function<void()> whenDone) {
    // Taken out before the early return below, so that a headline meant for this call cannot turn
    // up at a later one.
    auto newHeadline = std::exchange(headline, nullptr);
    UITools::SetActive(tokensTab, std::ranges::any_of(InAppPurchase::instance()->GetItemsForType(
                                                          InAppObject::ItemType::Tokens),
                                                      &InAppObject::canBeDisplayedInShop));
    // A tab that is switched off is not selected; the selection then stays as it was.
    for (const TabToCurrency& entry : currencyTabs)
        if (entry.currencyType == currency && entry.tab && entry.tab->Owner().IsActiveSelf())
            tabController->SelectTab(entry.tab.Get());
    NavigationManager& screens = *NavigationManager::instance();
    // When the layer is already in the stack nothing but the tabs changes: title, boxes and
    // onComplete stay as the first caller set them, and whenDone is dropped.
    if (screens.ContainsLayer(&Owner())) return screens.GoToOrPush(&Owner()); // who opened it still waits
    Loc::ChangeText(titleLabel, Loc::IsNullOrEmpty(title) ? L10N("Store") : title);
    openHeadline = std::move(newHeadline);
    for (FreeCoinsButton* gift : Owner().GetAllBelow<FreeCoinsButton>())
        gift->isWanted = currency == ConfigBase::instance()->freeCoinsCurrencyType;
    // Not from a card that has just come out of a box.
    const bool showsBoxes =
        std::exchange(canShowBox, false) && !screens.ContainsLayer<UIOpenCardsLootScreen>();
    // CurrencyPurchaseTab::Fill reads this state through ShowsBoxes, so it is set before the push.
    UITools::SetActive(boxes, showsBoxes);
    UITools::SetActive(note, !showsBoxes);
    UITools::SetScale(giftRow, showsBoxes ? 1.15f : 1.3f);
    UITools::SetPosition(giftRow, {0, showsBoxes ? 104.0f : 30.0f, 0});
    onComplete = std::move(whenDone);
    screens.PushModal(&Owner());
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (showsBoxes && root && root->Width() < 1270)
        Start(UITools::DoAlignToLeftOnScroll(boxRow, boxScroll, 12, 3)); // they have no room
}

void CurrencyPurchaseLayer::OnEnabled() {
    PackShop::OnEnabled();
    withoutSync = SnapshotSyncManager::instance()->Pause();
    UITools::SetActive(sold, IsThereAStore());
    UITools::SetActive(gifts, !IsThereAStore());
    for (const BrisaCoinController* counter : Owner().GetAllBelow<BrisaCoinController>())
        counter->SetCanAdd(IsThereAStore()); // else they would lead nowhere
    UITools::SetActive(couponButton, CouponLayer::IsThereAService());
}

void CurrencyPurchaseLayer::OnFrame(float seconds) {
    PackShop::OnFrame(seconds);
    // Without a headline function the title from Show stands. With one it is asked anew every
    // frame, and an empty result falls back to "Store".
    if (!openHeadline) return;
    const L10NString told = openHeadline();
    Loc::ChangeText(titleLabel, Loc::IsNullOrEmpty(told) ? L10N("Store") : told);
}

void CurrencyPurchaseLayer::OnDisabled() {
    // MoneyIsFor hands purpose to the purchases, so it is cleared here lest those of the next
    // visit carry it.
    purpose = nullptr;
    PackShop::OnDisabled();
    withoutSync = nullptr;
}

void CurrencyPurchaseLayer::OnCoupon() { CouponLayer::Open(); }

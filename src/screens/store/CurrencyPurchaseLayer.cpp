#include "screens/store/CurrencyPurchaseLayer.h"

#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/SpriteEmitter.h"
#include "engine/widgets/TableLayout.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/goods/Purse.h"
#include "screens/store/CouponLayer.h"
#include "social/cloud/SnapshotSyncManager.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <array>

DESCRIBED(CurrencyPurchaseButton)
DESCRIBED(FreeCoinsButton)
DESCRIBED(CurrencyPurchaseTab)
DESCRIBED(CurrencyPurchaseLayer)

namespace {

// A heap that grows with the amount.
std::string PileFor(const InAppObject& item) {
    constexpr std::array coins{100, 500, 1000, 2500, 7000};
    constexpr std::array cash{20, 60};
    const auto rank = [](const auto& steps, int amount) {
        return std::to_string(1 + std::ranges::count_if(steps, [&](int step) { return amount >= step; }));
    };
    return item.getsCoins > 0 ? "pile-coin-" + rank(coins, item.getsCoins)
                              : "pile-cash-" + rank(cash, item.getsDollars);
}

} // namespace

// ---- A pack ----

void CurrencyPurchaseButton::ListOperations(OperationList& list) {
    list.Add("OnPurchase", &CurrencyPurchaseButton::OnPurchase);
}

void CurrencyPurchaseButton::Init(CurrencyPurchaseLayer& owner, const InAppObject& item) {
    store = &owner;
    myItem = &item;
    UITools::ChangeSprite(pile, PileFor(item));
    UITools::ChangeSprite(currencySprite, item.getsCoins > 0 ? "money-coin" : "money-cash");
    UITools::ChangeText(amountLabel,
                        KoruFormat::FormatPriceLong(item.getsCoins > 0 ? item.getsCoins : item.getsDollars));
    UITools::SetActive(cashWithCoins, item.getsCoins > 0 && item.getsDollars > 0);
    UITools::ChangeText(cashWithCoinsLabel, KoruFormat::FormatPriceLong(item.getsDollars));
    UITools::ChangeText(titleLabel, item.name);
    UITools::SetActive(tagContainer, item.hasTag());
    Loc::ChangeText(tagLabel, item.bonusTagMessageL10N());
    UpdatePrice();
}

void CurrencyPurchaseButton::OnEnabled() {
    prices =
        KoruInAppPurchase::instance().onQueryInventoryComplete.Subscribe([this](bool) { UpdatePrice(); });
}

void CurrencyPurchaseButton::UpdatePrice() {
    if (!myItem) return;
    const bool isForSale = myItem->freeItem || CurrencyPurchaseLayer::IsThereAStore();
    const std::string price = InAppPurchase::instance()->GetFormatedPrice(myItem->productId);
    Loc::ChangeText(buttonLabel, myItem->freeItem ? L10N("Free")
                                 : !isForSale     ? L10N("Not sold here")
                                 : price.empty()  ? L10N("buy").ToTitle()
                                                  : Loc::StrNotLoc(price));
    UITools::ChangeStyle(Ref<Widget>(buttonLabel.Get()), myItem->freeItem ? "Text.Gain"
                                                         : isForSale      ? "Text"
                                                                          : "Text.Disabled");
}

void CurrencyPurchaseButton::OnPurchase() {
    if (!myItem) return;
    if (myItem->freeItem || CurrencyPurchaseLayer::IsThereAStore())
        return InAppPurchase::instance()->BuyProduct(myItem->productId, store->purpose);
    BrisaDialog::instance()->Tell(
        L10N("Not sold here"),
        L10N("Real money can't be spent on this device, and nothing in the game needs it."));
}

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
}

void FreeCoinsButton::OnClick() {
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    if (wallet.CollectFreeCoins()) {
        FlyToPurse(particles, ConfigBase::instance()->freeCoinsCurrencyType);
        return UISounds::Play("coins");
    }
    BrisaDialog::instance()->Tell(L10N("come Back Later").ToTitle(),
                                  Loc::Format("Free coins available again for collection in {0}",
                                              KoruFormat::FormatTimeSpan(wallet.TimeTillNextCoinsActive())));
}

// ---- A page ----

void CurrencyPurchaseTab::OnEnabled() {
    purchases = InAppPurchase::instance()->onPurchased.Subscribe([this](const auto&) { Fill(); });
    InAppPurchase::instance()->QueryInventory();
    Fill();
}

void CurrencyPurchaseTab::Fill() {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (table && root) table->columns = root->Width() < 1040 ? 2 : 3;
    pool.ClearPool(false);
    for (const InAppObject* item : InAppPurchase::instance()->GetItemsForType(itemType))
        if (store && item->canBeDisplayedInShop())
            if (auto* button = pool.NextElement<CurrencyPurchaseButton>()) button->Init(*store, *item);
    pool.HideUnused();
    pool.RepositionTable(false);
}

// ---- The shop ----

void CurrencyPurchaseLayer::ListOperations(OperationList& list) {
    list.Add("OnBack", &CurrencyPurchaseLayer::OnBack);
    list.Add("OnCoupon", &CurrencyPurchaseLayer::OnCoupon);
}

void CurrencyPurchaseLayer::Show(CurrencyType currency, const L10NString& title,
                                 std::function<void()> whenDone) {
    Loc::ChangeText(titleLabel, Loc::IsNullOrEmpty(title) ? L10N("Store") : title);
    for (const TabToCurrency& entry : currencyTabs)
        if (entry.currencyType == currency && entry.tab) tabController->SelectTab(entry.tab.Get());
    onComplete = std::move(whenDone);
    if (!NavigationManager::instance()->ContainsLayer(&Owner()))
        NavigationManager::instance()->PushModal(&Owner());
}

void CurrencyPurchaseLayer::OnEnabled() {
    withoutSync = SnapshotSyncManager::instance()->Pause();
    UITools::SetActive(noStoreNote, !IsThereAStore());
    UITools::SetActive(couponButton, CouponLayer::IsThereAService());
    purchases = InAppPurchase::instance()->onPurchased.Subscribe(
        [this](const InAppPurchase::PurchaseResponse& response) {
            if (!response.success()) return;
            UISounds::Play("coins");
            if (onComplete) OnBack(); // who was sent here goes on
        });
}

void CurrencyPurchaseLayer::OnDisabled() {
    purpose = nullptr;
    purchases = {};
    withoutSync = nullptr;
}

void CurrencyPurchaseLayer::OnBack() {
    NavigationManager::instance()->Pop();
    onComplete();
}

void CurrencyPurchaseLayer::OnCoupon() { CouponLayer::Open(); }

#pragma once

#include "screens/store/PackButton.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIElementPool.h"

class CurrencyPurchaseLayer;
class GridLayout;
class ScrollView;
class SpriteEmitter;
class UITabButton;
class UITabController;

// The gift that waits every few hours.
class FreeCoinsButton : public Component {
public:
    Ref<Label> amountLabel, coinText;
    Ref<SpriteEmitter> particles;
    Ref<SceneObject> arrow; // until the player knows the gift
    bool isWanted = true;   // not while he lacks other money
    int maxTimesToShowCollectCoins = 10;
    FIELDS(FreeCoinsButton, Component, amountLabel, coinText, particles, arrow, maxTimesToShowCollectCoins)

    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void OnFrame(float) override;
};

// The packs of one currency, or all that cost nothing.
class CurrencyPurchaseTab : public Component {
public:
    InAppObject::ItemType itemType = InAppObject::ItemType::Coins;
    bool onlyGifts = false; // of every type
    UIElementPool pool;
    Ref<GridLayout> table;
    Ref<CurrencyPurchaseLayer> store;
    FIELDS(CurrencyPurchaseTab, Component, itemType, onlyGifts, pool, table, store)

private:
    void OnEnabled() override;
    void OnDisabled() override { purchases = {}; }
    void Fill();
    Subscription purchases;
};

// The shop for money of the game. Where real money buys nothing only the gifts are left of it.
class CurrencyPurchaseLayer : public PackShop, public CurrencyShop {
public:
    struct TabToCurrency {
        Ref<UITabButton> tab;
        CurrencyType currencyType = CurrencyType::coins;
        FIELDS(TabToCurrency, NoBase, tab, currencyType)
    };
    Ref<Label> titleLabel;
    Ref<UITabController> tabController;
    std::vector<TabToCurrency> currencyTabs;
    Ref<SceneObject> sold, gifts; // one of them is there
    Ref<SceneObject> tokensTab;   // when there are such packs
    Ref<SceneObject> couponButton;
    Ref<SceneObject> boxes, note; // one of them is there
    Ref<Widget> giftRow, boxRow;
    Ref<ScrollView> boxScroll;
    FIELDS(CurrencyPurchaseLayer, PackShop, titleLabel, tabController, currencyTabs, sold, gifts, tokensTab,
           couponButton, boxes, note, giftRow, boxRow, boxScroll)

    bool ShowsBoxes() const { return UITools::IsActiveSelf(boxes); }

    void Show(CurrencyType currency, const L10NString& title, std::function<void()> onComplete) override;
    void ListOperations(OperationList& list) override;
    InAppPurchase::Purpose MoneyIsFor() const override { return purpose; }
    void OnCoupon();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    std::shared_ptr<void> withoutSync;
    std::function<L10NString()> openHeadline;
};

#pragma once

#include "engine/core/Completion.h"
#include "engine/core/Event.h"
#include "store/InAppPurchase.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class CurrencyPurchaseLayer;
class GridLayout;
class Label;
class SpriteEmitter;
class UISprite;
class UITabButton;
class UITabController;

// A pack that costs real money, or nothing. Where there is no store it says so and stays dim.
class CurrencyPurchaseButton : public Component {
public:
    Ref<Label> amountLabel, cashWithCoinsLabel, buttonLabel, tagLabel, titleLabel;
    Ref<UISprite> pile, currencySprite;
    Ref<SceneObject> cashWithCoins, tagContainer;
    FIELDS(CurrencyPurchaseButton, Component, amountLabel, cashWithCoinsLabel, buttonLabel, tagLabel,
           titleLabel, pile, currencySprite, cashWithCoins, tagContainer)

    void Init(CurrencyPurchaseLayer& store, const InAppObject& item);
    void UpdatePrice();
    void ListOperations(OperationList& list) override;
    void OnPurchase();

private:
    void OnEnabled() override;
    void OnDisabled() override { prices = {}; }
    Ref<CurrencyPurchaseLayer> store;
    const InAppObject* myItem = nullptr;
    Subscription prices;
};

// The gift that waits every few hours.
class FreeCoinsButton : public Component {
public:
    Ref<Label> amountLabel, coinText;
    Ref<SpriteEmitter> particles;
    FIELDS(FreeCoinsButton, Component, amountLabel, coinText, particles)

    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void OnFrame(float) override;
};

// The packs of one currency.
class CurrencyPurchaseTab : public Component {
public:
    InAppObject::ItemType itemType = InAppObject::ItemType::Coins;
    UIElementPool pool;
    Ref<GridLayout> table;
    Ref<CurrencyPurchaseLayer> store;
    FIELDS(CurrencyPurchaseTab, Component, itemType, pool, table, store)

private:
    void OnEnabled() override;
    void OnDisabled() override { purchases = {}; }
    void Fill();
    Subscription purchases;
};

// The shop for money of the game: gifts, packs on devices with a store, and boxes.
class CurrencyPurchaseLayer : public UILayer, public CurrencyShop {
public:
    struct TabToCurrency {
        Ref<UITabButton> tab;
        CurrencyType currencyType = CurrencyType::coins;
        FIELDS(TabToCurrency, NoBase, tab, currencyType)
    };
    Ref<Label> titleLabel;
    Ref<UITabController> tabController;
    std::vector<TabToCurrency> currencyTabs;
    Ref<SceneObject> noStoreNote; // instead of offers that cost real money
    Ref<SceneObject> couponButton;
    FIELDS(CurrencyPurchaseLayer, UILayer, titleLabel, tabController, currencyTabs, noStoreNote, couponButton)

    void Show(CurrencyType currency, const L10NString& title, std::function<void()> onComplete) override;
    void ListOperations(OperationList& list) override;
    void GoBack() override { OnBack(); }
    void OnBack();
    void OnCoupon();
    static bool IsThereAStore() { return KoruInAppPurchase::instance().IsInventoryAvailable(); }

private:
    void OnEnabled() override;
    void OnDisabled() override;
    std::shared_ptr<void> withoutSync;
    Completion<> onComplete; // once, when the shop has closed
    Subscription purchases;
};

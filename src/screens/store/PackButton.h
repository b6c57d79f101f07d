#pragma once

#include "engine/core/Completion.h"
#include "engine/core/Event.h"
#include "store/InAppPurchase.h"
#include "ui/navigation/UILayer.h"

class ChipStackController;
class Label;
class UISprite;

// A screen that sells packs for real money. Whoever was sent here goes on once he has bought one or gone
// back.
class PackShop : public UILayer {
public:
    FIELDS(PackShop, UILayer)

    void ListOperations(OperationList& list) override;
    void GoBack() override { OnBack(); }
    void OnBack();
    virtual InAppPurchase::Purpose MoneyIsFor() const { return {}; } // for the statistics
    static bool IsThereAStore() { return KoruInAppPurchase::instance().IsInventoryAvailable(); }

protected:
    void OnEnabled() override;
    void OnDisabled() override { purchases = {}; }
    Completion<> onComplete; // once, when the shop has closed

private:
    Subscription purchases;
};

// All that is in a pack, in one line with its symbols, and the picture of the main thing.
std::string PackContents(const InAppObject& item);
std::string PackPicture(const InAppObject& item);

// A pack that costs real money, or nothing.
class CurrencyPurchaseButton : public Component {
public:
    Ref<Label> amountLabel, moreLabel, buttonLabel, discountLabel, tagLabel, titleLabel;
    Ref<UISprite> picture, cueSprite, amountSprite;
    Ref<ChipStackController> pile; // of a pack that says how high
    Ref<SceneObject> amount, discountContainer, tagContainer;
    FIELDS(CurrencyPurchaseButton, Component, amountLabel, moreLabel, buttonLabel, discountLabel, tagLabel,
           titleLabel, picture, pile, cueSprite, amountSprite, amount, discountContainer, tagContainer)

    void Init(PackShop& shop, const InAppObject& item);
    void UpdatePrice();
    void ListOperations(OperationList& list) override;
    void OnPurchase();

private:
    void OnEnabled() override;
    void OnDisabled() override { prices = {}; }
    Ref<PackShop> shop;
    const InAppObject* myItem = nullptr;
    Subscription prices;
};

#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "screens/store/PackButton.h"
#include "ui/widgets/UIElementPool.h"

class Widget;

// A few packs for who lacks money for one thing, which the title names.
class BonusLayer : public PackShop {
public:
    enum class ButtonType { PlainButton, ButtonAndEnergy, Choice3 };
    friend ENUM_NAMES(ButtonType, PlainButton, ButtonAndEnergy, Choice3);
    Ref<Label> titleLabel;
    UIElementPool packs;
    Ref<Widget> box; // as wide as they are
    FIELDS(BonusLayer, PackShop, titleLabel, packs, box)

    // The packs for second chances that bring enough. False when there are none, or no store.
    static bool Offer(const L10NString& title, const SingleCurrencyPrice& price,
                      std::function<void()> onComplete, InAppPurchase::Purpose purpose = {});
    // Those, or else the whole shop.
    static void OfferOrOpenShop(const L10NString& title, const SingleCurrencyPrice& price,
                                std::function<void()> onComplete, InAppPurchase::Purpose purpose);
    InAppPurchase::Purpose MoneyIsFor() const override { return purpose; }

    void Show(const L10NString& title, const std::vector<const InAppObject*>& objectsToPurchase,
              ButtonType type, std::function<void()> onComplete);

private:
    InAppPurchase::Purpose purpose;
};

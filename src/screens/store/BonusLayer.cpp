/*
 * Offers packs to a player who is short of money for one thing. Offer picks those that bring
 * enough and shows them in a modal layer; OfferOrOpenShop falls back to the whole shop when Offer
 * returns false.
 */
#include "screens/store/BonusLayer.h"

#include "engine/widgets/Widget.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>

DESCRIBED(BonusLayer)

bool BonusLayer::Offer(const L10NString& title, const SingleCurrencyPrice& price,
                       std::function<void()> onComplete, InAppPurchase::Purpose moneyIsFor) {
    const InAppPurchase& store = *InAppPurchase::instance();
    std::vector<const InAppObject*> offers = store.RewindOffers();
    // Drops packs that would still leave the price out of reach: for a cost of 50, a pack of 20
    // goes, while those of 50 and 100 stay.
    std::erase_if(offers, [&](const InAppObject* offer) {
        return offer->AmmountForCurrency(price.currency) < price.cost;
    });
    auto* layer =
        IsThereAStore() && !offers.empty() ? NavigationManager::instance()->GetObject<BonusLayer>() : nullptr;
    if (!layer) return false;
    // A name in the store's settings that fits no type falls back to three packs.
    const auto type = EnumValue<ButtonType>(store.rewindBonusButtonType).value_or(ButtonType::Choice3);
    layer->purpose = std::move(moneyIsFor);
    layer->Show(title, offers, type, std::move(onComplete));
    return true;
}

void BonusLayer::OfferOrOpenShop(const L10NString& title, const SingleCurrencyPrice& price,
                                 std::function<void()> onComplete, InAppPurchase::Purpose moneyIsFor) {
    const L10NString offers =
        Loc::IsNullOrEmpty(title)
            ? L10N("rewind offers").ToTitle()
            : Loc::Format(L10N("Rewind Offers, 1 rewind costs {0}"), price.ToPriceString());
    // Passed without a move, because the shop below still needs both when no offer is shown.
    if (Offer(offers, price, onComplete, moneyIsFor)) return;
    auto* shop = NavigationManager::instance()->GetObject<CurrencyShop>();
    shop->purpose = std::move(moneyIsFor);
    shop->Show(price.currency, title, std::move(onComplete));
}

void BonusLayer::Show(const L10NString& title, const std::vector<const InAppObject*>& objectsToPurchase,
                      ButtonType type, std::function<void()> whenDone) {
    Loc::ChangeText(titleLabel, title);
    packs.ClearPool(false);
    // Both other types show a single pack, the first in the list.
    const size_t most = type == ButtonType::Choice3 ? 3 : 1;
    for (size_t i = 0; i < std::min(most, objectsToPurchase.size()); i++)
        if (auto* button = packs.NextElement<CurrencyPurchaseButton>())
            button->Init(*this, *objectsToPurchase[i]);
    packs.HideUnused();
    // One pack needs 322 and gets the least width of 560; two get 588 and three 854.
    if (box) box->SetWidth(std::max(560, 56 + 266 * packs.usedCount()));
    onComplete = std::move(whenDone);
    // A layer that is already open is only filled anew, not pushed a second time.
    if (!NavigationManager::instance()->ContainsLayer(&Owner()))
        NavigationManager::instance()->PushModal(&Owner());
}

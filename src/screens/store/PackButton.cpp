/*
 * Turns an item into what a player sees on its button, and a click into a purchase. GoodsOf lists
 * the contents in a fixed order; the first entry gives the button its picture and number, and the
 * rest become one line. The price is filled in by Init and again when an inventory query
 * completes. A successful purchase comes back through the subscription in PackShop, which closes
 * the shop if someone waits on onComplete.
 */
#include "screens/store/PackButton.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruSupportMenu.h"
#include "screens/store/ChipStackController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <array>
#include <utility>

DESCRIBED(PackShop)
DESCRIBED(CurrencyPurchaseButton)

// ---- Any shop ----

void PackShop::ListOperations(OperationList& list) { list.Add("OnBack", &PackShop::OnBack); }

void PackShop::OnEnabled() {
    // With nobody waiting on onComplete the shop stays open after a purchase, and the player can
    // buy more. The subscription captures this and is dropped in OnDisabled.
    purchases = InAppPurchase::instance()->onPurchased.Subscribe(
        [this](const InAppPurchase::PurchaseResponse& response) {
            if (!response.success()) return;
            UISounds::Play("coins");
            if (onComplete) OnBack();
        });
}

void PackShop::OnBack() {
    // The shop leaves the stack first: a callback that opens a screen of its own would otherwise
    // have that one popped.
    NavigationManager::instance()->Pop();
    onComplete();
}

// ---- What is in a pack ----

namespace {

// One thing of it. Alone it has a sprite beside the number, among others a symbol.
struct Good {
    std::string number, symbol, sprite, picture;
    // Number "50" with symbol "(Coin)" gives "+50 (Coin)"; an entry without a symbol, such as a
    // cue name, stands as it is.
    std::string Line() const { return symbol.empty() ? number : "+" + number + " " + symbol; }
};

// A heap that grows with the amount.
template<size_t count> std::string Heap(const char* name, const std::array<int, count>& steps, int amount) {
    // Counts the steps reached and adds one: 600 coins reach 100 and 500, which makes
    // "pile-coin-3". 50 coins give 1, and 7000 or more give 6.
    return name + std::to_string(1 + std::ranges::count_if(steps, [&](int step) { return amount >= step; }));
}

// The first of them is what one buys the pack for.
std::vector<Good> GoodsOf(const InAppObject& item) {
    constexpr std::array coins{100, 500, 1000, 2500, 7000};
    constexpr std::array cash{20, 60};
    std::vector<Good> goods;
    // Amounts of zero or less leave no entry, so the first good is the first kind that the pack
    // really holds.
    const auto add = [&](int amount, const char* symbol, const char* sprite, const std::string& picture) {
        if (amount > 0) goods.push_back({KoruFormat::FormatPriceLong(amount), symbol, sprite, picture});
    };
    add(item.getsCoins, "(Coin)", "money-coin", Heap("pile-coin-", coins, item.getsCoins));
    add(item.getsDollars, "(Cash)", "money-cash", Heap("pile-cash-", cash, item.getsDollars));
    add(item.getsTokens, "(Token)", "money-token", "money-token");
    // An override message takes the place of the chip count even when getsChips is set.
    if (!item.overrideChipLineMessage.empty())
        goods.push_back({L10N(item.overrideChipLineMessage).ToString(), "", "", "money-chip"});
    else
        add(item.getsChips, "(Chip)", "money-chip", "money-chip");
    add(item.energyDrinks, "(Drink)", "drink", "drink");
    for (const std::string& name : item.getsCues)
        if (const PoolCueDefinition* cue = PoolCueConfig::instance()->GetCueForName(name))
            goods.push_back({cue->L10NCueName().ToString(), "", "", cue->spriteName});
    if (!item.energyMessage.empty())
        goods.push_back({L10N(item.energyMessage).ToString(), "", "", "money-energy"});
    // PackPicture and Init take front() without a test, so the list must not be empty; a pack with
    // none of the above shows its name.
    if (goods.empty()) goods.push_back({L10N(item.name).ToString(), "", "", "box-harbour"});
    return goods;
}

std::string InOneLine(const std::vector<Good>& goods, size_t from) {
    std::string line;
    for (size_t i = from; i < goods.size(); i++)
        line += (line.empty() ? "" : "   ") + goods[i].Line();
    return line;
}

} // namespace

std::string PackContents(const InAppObject& item) { return InOneLine(GoodsOf(item), 0); }
std::string PackPicture(const InAppObject& item) { return GoodsOf(item).front().picture; }

// ---- Its button ----

void CurrencyPurchaseButton::ListOperations(OperationList& list) {
    list.Add("OnPurchase", &CurrencyPurchaseButton::OnPurchase);
}

void CurrencyPurchaseButton::Init(PackShop& owner, const InAppObject& item) {
    shop = &owner;
    // Only the address is kept and compared, so the item must outlive the button's use of it. When
    // the same item is given again, isNew is false and the pile does not play its entrance anew.
    const bool isNew = std::exchange(myItem, &item) != &item;
    const std::vector<Good> goods = GoodsOf(item);
    const Good& first = goods.front();
    const bool isCue = first.picture.starts_with("cue-");
    const bool isPile = pile && item.numStacks > 0;
    UITools::SetActive(Ref<Component>(picture.Get()), !isCue && !isPile);
    UITools::SetActive(Ref<Component>(cueSprite.Get()), isCue);
    UITools::ChangeSprite(isCue ? cueSprite : picture, first.picture);
    if (!isCue && picture) { // as high as all others, in its own shape
        picture->MakePixelPerfect();
        // A picture 192 high is scaled by 0.5 and one of 48 by 2, so both come out 96 high. The
        // max keeps a height of 0 from dividing by zero.
        UITools::SetScale(Ref<Widget>(picture.Get()),
                          96 / static_cast<float>(std::max(1, picture->Height())));
    }
    UITools::SetActive(Ref<Component>(pile.Get()), isPile);
    if (isPile && isNew) {
        pile->Init();
        pile->ShowChipsAnimated(0, item.numStacks);
    }
    UITools::SetActive(Ref<Component>(amountSprite.Get()), !first.sprite.empty());
    if (!first.sprite.empty()) UITools::ChangeSprite(amountSprite, first.sprite);
    UITools::ChangeText(amountLabel, first.number);
    // Starts at 1, as the first good already fills picture and number; a pack with a single good
    // gives an empty line and hides the label.
    const std::string more = InOneLine(goods, 1);
    UITools::ChangeText(moreLabel, more);
    UITools::SetActive(Ref<Component>(moreLabel.Get()), !more.empty() && !item.useOnlyTitle);
    UITools::SetActive(amount, !item.useOnlyTitle);
    UITools::SetActive(Ref<Component>(titleLabel.Get()), item.useOnlyTitle);
    Loc::ChangeText(titleLabel, L10N(item.titleText));
    UITools::SetActive(tagContainer, item.hasTag());
    Loc::ChangeText(tagLabel, item.bonusTagMessageL10N());
    UpdatePrice();
}

void CurrencyPurchaseButton::OnEnabled() {
    prices =
        KoruInAppPurchase::instance().onQueryInventoryComplete.Subscribe([this](bool) { UpdatePrice(); });
}

void CurrencyPurchaseButton::UpdatePrice() {
    // The inventory event can arrive before Init has set an item.
    if (!myItem) return;
    const InAppPurchase& store = *InAppPurchase::instance();
    const std::string price = myItem->freeItem ? "" : store.GetFormatedPrice(myItem->productId);
    // The second price appears only beside a known main price, so a free pack shows no discount.
    const std::string before = price.empty() || myItem->discountProductId.empty()
                                   ? ""
                                   : store.GetFormatedPrice(myItem->discountProductId);
    Loc::ChangeText(buttonLabel, myItem->freeItem ? L10N("Free")
                                 : price.empty()  ? L10N("buy").ToTitle()
                                                  : Loc::StrNotLoc(price));
    UITools::ChangeStyle(Ref<Widget>(buttonLabel.Get()), myItem->freeItem ? "Text.Gain" : "Text");
    UITools::SetActive(discountContainer, !before.empty());
    UITools::ChangeText(discountLabel, before);
}

void CurrencyPurchaseButton::OnPurchase() {
    if (!myItem) return;
    // Free packs are claimed even offline. A paid one without a connection closes the shop through
    // OnBack, which runs onComplete too, before the dialog tells why.
    if (myItem->freeItem || KoruSupportMenu::instance()->isNetworkConnected())
        return InAppPurchase::instance()->BuyProduct(myItem->productId, shop ? shop->MoneyIsFor() : nullptr);
    if (shop) shop->OnBack();
    BrisaDialog::instance()->Tell(
        L10N("Please check your internet connection."),
        L10N("You need to be connected to internet. Please check your connection."));
}

/*
 * Turns store answers into goods in the player's hands. BuyProduct and BuyOffer both go through
 * Begin, which asks the store or, for a free item, makes up the answer itself. These answers, and
 * reports the store sends unasked, end in OnPurchaseComplete, which finds the product, grants it,
 * writes the purchase down and only then has the store consume it. The purchases recorded in
 * KoruPlayerSettings decide whether something is still to be given.
 */
#include "store/InAppPurchase.h"

#include "cues/PoolCueConfig.h"
#include "economy/EnergyManager.h"
#include "engine/core/GameClock.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruTest.h"
#include "profile/KoruPlayerSettings.h"
#include "store/InAppPromotionManager.h"

#include <algorithm>

DESCRIBED(InAppPurchase)

namespace {

PerGame<LoadedAsset<InAppPurchase>> loaded;

KoruInAppPurchase*& ProvidedStore() {
    static KoruInAppPurchase* store = nullptr;
    return store;
}

bool WasBought(const InAppObject& product) {
    return KoruPlayerSettings::instance()->CountInAppPurchasedItems(product.productId) > 0;
}

} // namespace

// Without a provided store this falls back to the plain base class, so callers need no null check.
KoruInAppPurchase& KoruInAppPurchase::instance() {
    static const PerGame<KoruInAppPurchase> none;
    return ProvidedStore() ? *ProvidedStore() : *none;
}

// The pointer is kept but not owned. Provide the store before InAppPurchase is loaded, because
// OnLoaded subscribes to whichever store is there at that moment.
void KoruInAppPurchase::Provide(KoruInAppPurchase* store) { ProvidedStore() = store; }

// -- Products

int InAppObject::AmmountForCurrency(CurrencyType currency) const {
    // Whatever is neither coins nor korudollars answers with getsTokens; Grant relies on this for
    // diamonds.
    return currency == CurrencyType::coins         ? getsCoins
           : currency == CurrencyType::korudollars ? getsDollars
                                                   : getsTokens;
}

// A consumable without oneTimePurchase stays on show however often it was bought; the others
// vanish after the first recorded purchase.
bool InAppObject::canBeDisplayedInShop() const {
    return !((oneTimePurchase || !isConsumable) && WasBought(*this));
}

InAppPurchase* InAppPurchase::instance() {
    return loaded->Get({KoruTest::inAppPurchasePlayFilename(), "InAppPurchase"});
}

const InAppObject* InAppPurchase::GetItemForProductId(const std::string& productId) const {
    // The first match wins if an id occurs twice. The result points into `products`, so it is good
    // only while that list is unchanged.
    const auto found = std::ranges::find(products, productId, &InAppObject::productId);
    return found == products.end() ? nullptr : &*found;
}

const InAppObject* InAppPurchase::GetItemForName(const std::string& name) const {
    const auto found = std::ranges::find(products, name, &InAppObject::name);
    return found == products.end() ? nullptr : &*found;
}

std::vector<const InAppObject*> InAppPurchase::GetItemsForType(ItemType type) const {
    std::vector<const InAppObject*> items;
    for (const InAppObject& product : products)
        if (product.type == type) items.push_back(&product);
    return items;
}

std::vector<const InAppObject*> InAppPurchase::RewindOffers() const {
    const auto offers = GetItemsForType(ItemType::RewindBundle);
    // One bought rewind offer closes all of them, not just itself.
    const bool isOver =
        canOnlyBuyOnceTheRewindBundle &&
        std::ranges::any_of(offers, [](const InAppObject* offer) { return WasBought(*offer); });
    return isOver ? std::vector<const InAppObject*>{} : offers;
}

// -- Buying

void InAppPurchase::OnLoaded() {
    KoruInAppPurchase& store = KoruInAppPurchase::instance();
    setup = store.onSetupComplete.Subscribe([](bool success) {
        if (success) KoruInAppPurchase::instance().restorePurchases();
    });
    // Both subscriptions come before start(), since a store may answer within that very call and
    // the answer would be lost.
    purchases = store.onPurchaseComplete.Subscribe(
        [this](const PurchaseResponse& response) { OnPurchaseComplete(response); });
    // Free items are left out because Begin never asks the store for them.
    std::vector<std::string> consumable, lasting;
    for (const InAppObject& product : products)
        if (!product.freeItem) (product.isConsumable ? consumable : lasting).push_back(product.productId);
    store.start(consumable, lasting, publicKey);
}

void InAppPurchase::BuyProduct(const std::string& productId, Purpose purpose) {
    // An offer may share this id. If an earlier choice were left standing, OnPurchaseComplete
    // would grant that offer's bundle instead of the product.
    InAppPromotionManager::instance()->ForgetChosen(productId);
    // Set before Begin, which can run OnPurchaseComplete before it returns.
    boughtFor = std::move(purpose);
    Begin(productId, GetItemForProductId(productId));
}

// The bundle only settles whether the store is asked. What is granted comes from Chosen() in
// OnPurchaseComplete, so the choice has to be noted before this call.
void InAppPurchase::BuyOffer(const InAppObject& bundle) {
    boughtFor = nullptr;
    Begin(bundle.productId, &bundle);
}

void InAppPurchase::Begin(const std::string& productId, const InAppObject* product) {
    // An id without a product still goes to the store, which then gives the answer.
    if (!product || !product->freeItem) return KoruInAppPurchase::instance().buy(productId);
    using Code = KoruInAppPurchase::PurchaseResponseCode;
    OnPurchaseComplete({productId, product->canBeDisplayedInShop() ? Code::Success : Code::AlreadyOwned, {}});
}

void InAppPurchase::OnPurchaseComplete(const PurchaseResponse& response) {
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    InAppPromotionManager& offers = *InAppPromotionManager::instance();
    // A chosen offer goes before the product of the same id. Chosen() hands over an object of our
    // own, so `product` stays valid after ForgetChosen below.
    const auto offer = offers.Chosen(response.productId);
    const InAppObject* product = offer ? offer.get() : GetItemForProductId(response.productId);
    // A paid offer that succeeded is kept, because the store may report the purchase again and the
    // bundle must still be found then.
    if (offer && (offer->freeItem || !response.success())) offers.ForgetChosen(response.productId);
    // Taken out even when the purchase failed, so that the purpose can't stick to the next one.
    const Purpose purpose = std::exchange(boughtFor, nullptr);
    if (response.success() && product) {
        const std::string& token = response.purchaseToken;
        // Some stores name no purchase, and tell of what is owned for good at each start.
        if (token.empty() ? product->canBeDisplayedInShop() : !settings.IsPurchaseConsumed(token)) {
            Grant(*product);
            auto purchase = std::make_shared<ProtoModels::InAppPurchaseDAO>();
            purchase->productId = product->productId;
            purchase->timeUtc = GameClock::Current().UtcNow();
            purchase->purchasedSomething = true;
            if (!token.empty()) purchase->receipt = token;
            settings.AddPurchase(std::move(purchase));
            if (!product->freeItem)
                Analytics::IAPEvent(&response, product, purpose ? purpose() : Subject()).Send();
        }
        // Outside the check above on purpose: if a purchase was granted before but the store
        // reports it again, it is not given twice, yet it is still consumed. Lasting products are
        // never consumed.
        if (product->isConsumable && !token.empty()) KoruInAppPurchase::instance().consumePurchase(token);
    }
    // Sent for failures and unknown ids too, so listeners have to look at success().
    onPurchased(response);
}

void InAppPurchase::Grant(const InAppObject& product) const {
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    for (const CurrencyType currency :
         {CurrencyType::coins, CurrencyType::korudollars, CurrencyType::diamonds})
        if (const int amount = product.AmmountForCurrency(currency))
            settings.walletManager->AddCurrency(currency, amount);

    EnergyManager& energy = *EnergyManager::instance();
    // A refill never lowers the energy. With a maximum of 100 and a multiplier of 2, 30 becomes
    // 200, but 250 stays 250.
    if (product.refilEnergyWithPurchase)
        energy.SetEnergy(
            std::max(energy.GetCurrentEnergyValue(), product.refilEnergyMult * energy.MaxEnergy()));
    if (product.getsChips > 0) energy.AddCoins(product.getsChips);
    if (product.energyDrinks > 0) energy.AddDrinks(product.energyDrinks);

    // Names that PoolCueConfig doesn't know are passed over, and the rest is still given.
    for (const std::string& name : product.getsCues)
        if (const PoolCueDefinition* cue = PoolCueConfig::instance()->GetCueForName(name))
            cue->OwnWithoutSpending();
    if (!product.buysItem().empty()) GrantItem(product);
}

// For good, or for a time. What is there for good stays so.
void InAppPurchase::GrantItem(const InAppObject& product) const {
    OwnedItems& owned = PlayerInventory::instance()->owned;
    const std::string name = product.buysItem();
    const OwnedItems::OwnedItemDAO* held = owned.GetItemWithName(name);
    // A totalDuration below 1 marks an item held for good; adding time would turn it into one that
    // runs out.
    if (product.useDuration && held && held->totalDuration < 1) return;
    const bool canStockpile = !product.useDuration && ConfigBase::instance()->allowStockpiling;
    owned.AddToOwned(name, canStockpile);
    // The item is looked up afresh, since `held` may be null or out of date after AddToOwned. 1 h
    // 30 min 15 s adds 5415 seconds' worth of ticks, while a lasting purchase sets the duration to
    // 0 and so makes a timed item permanent.
    owned.items.Change(*owned.GetItemWithName(name), [&](auto& item) {
        if (product.useDuration)
            EnergyManager::AddTimespan(
                item, {ticksPerSecond * (3600LL * product.durationHours + 60LL * product.durationMinutes +
                                         product.durationSec)});
        else
            item.totalDuration = 0;
    });
}

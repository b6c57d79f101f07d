#pragma once

#include "economy/PlayerInventory.h"
#include "engine/data/DataAsset.h"
#include "engine/text/Dates.h"
#include "foundation/analytics/Subject.h"
#include "foundation/core/CurrencyType.h"
#include "foundation/localisation/L10NString.h"
#include "store/KoruInAppPurchase.h"

// Something that costs real money, or nothing at all, and what comes with it.
struct InAppObject {
    enum class ItemType { Coins, Dollars, Tokens, Chips, RewindBundle, Special };
    friend ENUM_NAMES(ItemType, Coins, Dollars, Tokens, Chips, RewindBundle, Special);

    std::string name, productId;
    int getsCoins = 0, getsDollars = 0, getsTokens = 0, getsChips = 0;
    std::vector<std::string> getsCues;
    std::string buysItemString; // into the inventory; or one that the game knows:
    bool isItemActive = false;
    PlayerInventory::Item item = PlayerInventory::Item::NoAds;
    bool useDuration = false; // the item lasts so long
    int durationHours = 0, durationMinutes = 0, durationSec = 0;
    bool refilEnergyWithPurchase = false;
    float refilEnergyMult = 0; // full bars
    int energyDrinks = 0;

    bool isConsumable = true; // can be bought again
    bool oneTimePurchase = false, freeItem = false;
    int cost = 0; // in hundredths
    std::string currency;
    ItemType type = ItemType::Coins;

    // On its button. A server's offers also name a style and a template; all packs here look alike.
    std::string styleName, titleText, prefabName, discountProductId;
    std::string bonusMessage, bonusTagMessage, energyMessage, overrideChipLineMessage;
    bool useOnlyTitle = false;
    int numStacks = 0;

    FIELDS(InAppObject, NoBase, name, productId, getsCoins, getsDollars, getsTokens, getsChips, getsCues,
           buysItemString, isItemActive, item, useDuration, durationHours, durationMinutes, durationSec,
           refilEnergyWithPurchase, refilEnergyMult, energyDrinks, isConsumable, oneTimePurchase, freeItem,
           cost, currency, type, styleName, titleText, prefabName, discountProductId, bonusMessage,
           bonusTagMessage, energyMessage, overrideChipLineMessage, useOnlyTitle, numStacks)

    std::string buysItem() const { return isItemActive ? std::string(EnumText(item)) : buysItemString; }
    int AmmountForCurrency(CurrencyType currency) const;
    bool canBeDisplayedInShop() const; // not what was bought for good
    bool hasTag() const { return !bonusTagMessage.empty(); }
    L10NString bonusTagMessageL10N() const { return L10N(bonusTagMessage); }
};

// What the game sells for real money. Whatever the store says was bought is given once, in the frame in which
// the purchase is written down; only then the store hears that it arrived.
class InAppPurchase : public DataAsset {
public:
    using InAppObject = ::InAppObject;
    using ItemType = InAppObject::ItemType;
    using PurchaseResponse = KoruInAppPurchase::PurchaseResponse;

    std::vector<InAppObject> products;
    std::string publicKey; // of the store
    bool canOnlyBuyOnceTheRewindBundle = false;
    std::string rewindBonusButtonType;
    FIELDS(InAppPurchase, DataAsset, products, publicKey, canOnlyBuyOnceTheRewindBundle,
           rewindBonusButtonType)

    static InAppPurchase* instance();

    const InAppObject* GetItemForProductId(const std::string& productId) const; // none when there is none
    const InAppObject* GetItemForName(const std::string& name) const;
    std::vector<const InAppObject*> GetItemsForType(ItemType type) const;
    std::vector<const InAppObject*> RewindOffers() const;

    void QueryInventory() const { KoruInAppPurchase::instance().QueryInventory(); }
    std::string GetFormatedPrice(const std::string& productId) const {
        return KoruInAppPurchase::instance().GetFormatedPrice(productId);
    }
    // What is free comes at once. The statistics ask what the money was for when it has been paid: a cue, the
    // settings of the energy dialog, or a match.
    using Purpose = std::function<Subject()>;
    void BuyProduct(const std::string& productId, Purpose purpose = {});
    void BuyOffer(const InAppObject& bundle);   // which may share its id with a product
    Event<const PurchaseResponse&> onPurchased; // after everything was given

protected:
    void OnLoaded() override;

private:
    void Begin(const std::string& productId, const InAppObject* product);
    void OnPurchaseComplete(const PurchaseResponse& response);
    void Grant(const InAppObject& product) const;
    void GrantItem(const InAppObject& product) const;
    Subscription setup, purchases;
    Purpose boughtFor;
};

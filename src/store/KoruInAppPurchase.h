#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

// The device's store, where things cost real money. This one sells nothing: whoever wants to buy hears at
// once that it was cancelled. A device with a store provides its own.
class KoruInAppPurchase {
public:
    enum class PurchaseResponseCode {
        AlreadyOwned = 0,
        ConsumeFailed = 3,
        UnknownError = 4,
        Failed = 5,
        Canceled = 6,
        Success = 7,
    };
    struct PurchaseResponse {
        std::string productId;
        PurchaseResponseCode responseCode = PurchaseResponseCode::Failed;
        std::string purchaseToken; // names this purchase; the store may report it more than once
        bool success() const { return responseCode == PurchaseResponseCode::Success; }
    };

    virtual ~KoruInAppPurchase() = default;
    static KoruInAppPurchase& instance();
    static void Provide(KoruInAppPurchase* store); // none for this one

    // Answers come through the events.
    virtual void start(const std::vector<std::string>& /*consumableIds*/,
                       const std::vector<std::string>& /*nonConsumableIds*/,
                       const std::string& /*publicKey*/) {}
    virtual void buy(const std::string& productId) {
        onPurchaseComplete({productId, PurchaseResponseCode::Canceled, {}});
    }
    virtual void consumePurchase(const std::string& /*purchaseToken*/) {} // the store may sell it again
    virtual void restorePurchases() {}
    virtual void QueryInventory() {}
    virtual bool IsInventoryAvailable() const { return false; }
    virtual std::string GetFormatedPrice(const std::string& /*productId*/) const { return "- Buy -"; }
    virtual std::string GetPriceCurrencyCode(const std::string& /*productId*/) const { return {}; }
    virtual std::string GetPriceAmountMicros(const std::string& /*productId*/) const { return {}; }

    Event<bool> onSetupComplete, onQueryInventoryComplete;
    Event<const PurchaseResponse&> onPurchaseComplete;
};

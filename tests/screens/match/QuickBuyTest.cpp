/*
 * Accepts the offer of a rewind with too little money in the wallet and checks that the missing
 * currency is bought on the spot. Till registers itself as the purchase service and answers within
 * buy, so the results can be read right after OnOk. The counts of purchases asked for and of
 * rewinds granted run on through the whole test, so later expectations build on earlier ones.
 */
#include "display/result/RewindMenuCenter.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "foundation/switches/KoruAB.h"
#include "profile/KoruPlayerSettings.h"
#include "store/KoruInAppPurchase.h"

#include <gtest/gtest.h>

namespace {

// Answers as the player decides at the till.
struct Till : KoruInAppPurchase {
    bool isPaid = false;
    int asked = 0;
    // Registered for as long as it lives. The destructor withdraws the pointer, so later tests do
    // not reach a Till that is gone.
    Till() { Provide(this); }
    ~Till() override { Provide(nullptr); }
    bool IsInventoryAvailable() const override { return true; }
    // The running count is passed along as text, "1", "2" and so on, so no two purchases of one
    // Till look the same.
    void buy(const std::string& productId) override {
        asked++;
        onPurchaseComplete({productId,
                            isPaid ? PurchaseResponseCode::Success : PurchaseResponseCode::Canceled,
                            std::to_string(asked)});
    }
};

TEST(QuickBuy, PaysForARewindWithoutTheShop) {
    // Declared before the game, so that it is in place while the game is built and is destroyed
    // after it.
    Till till;
    TestGame game;
    KoruOptimize::ExperimentsDefinition switches;
    switches.defaultProperties.properties.push_back({.name = "QuickBuyRewind", .boolVal = true});
    KoruAB::instance()->optimize.Init(switches);
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    // One is there and the price is three, so the offer cannot be paid from the wallet and has to
    // go to the till.
    wallet.SetCurrency(CurrencyType::korudollars, 1);

    auto& offer = *Copy(*SceneTemplates::Find("screens/match/result/RewindOffer")).Get<RewindMenuCenter>();
    int takenBack = 0;
    const auto show = [&](CurrencyType currency) {
        offer.Show({.price = {3, currency}, .reason = {}}, {[&](MatchDisplay::RewindAnswer answer) {
                       takenBack += answer == MatchDisplay::RewindAnswer::TakeBack;
                   }});
    };
    show(CurrencyType::korudollars);
    offer.OnOk();
    EXPECT_EQ(till.asked, 1);
    EXPECT_EQ(takenBack, 0); // the player thought better of it, and may try again
    till.isPaid = true;
    offer.OnOk();
    EXPECT_EQ(till.asked, 2);
    EXPECT_EQ(takenBack, 1);
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::korudollars), 1 + 40 - 3); // the pack for second chances

    // So far the till was asked twice and one rewind was granted. The first pass grants the second
    // rewind without the till, so both counts are 2; the next pass needs the till, and both are 3.
    // The wallet is emptied each time, or coins left over could pay.
    for (const int asked : {2, 3}) { // the gift of the store, which comes once; then a pack that is paid for
        wallet.SetCurrency(CurrencyType::coins, 0);
        show(CurrencyType::coins);
        offer.OnOk();
        EXPECT_EQ(till.asked, asked);
        EXPECT_EQ(takenBack, asked);
    }
}

} // namespace

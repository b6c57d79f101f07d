#include "boxes/Sponsorships.h"
#include "cues/PoolCueConfig.h"
#include "economy/EnergyManager.h"
#include "engine/TestGame.h"
#include "foundation/core/ConfigBase.h"
#include "profile/KoruPlayerSettings.h"
#include "store/InAppPromotionManager.h"

#include <gtest/gtest.h>

namespace {

// A store that delivers what it is told to, as often as it is told to.
struct SellingStore : KoruInAppPurchase {
    std::vector<std::string> sold, consumed;
    void buy(const std::string& productId) override { sold.push_back(productId); }
    void consumePurchase(const std::string& token) override { consumed.push_back(token); }
    void Deliver(const std::string& productId, const std::string& token) {
        onPurchaseComplete({productId, PurchaseResponseCode::Success, token});
    }
    SellingStore() { Provide(this); }
    ~SellingStore() override { Provide(nullptr); }
};

int64_t Count(CurrencyType type) {
    return KoruPlayerSettings::instance()->walletManager->CurrencyCount(type);
}

} // namespace

TEST(Store, GivesWhatWasPaidOnce) {
    SellingStore store;
    TestGame game;
    InAppPurchase& shop = *InAppPurchase::instance();
    shop.products = {
        {.name = "Box", .productId = "box", .getsCoins = 500, .getsCues = {"Tideline"}, .energyDrinks = 2},
        {.name = "Day",
         .productId = "day",
         .isItemActive = true,
         .item = PlayerInventory::Item::FreeEnergyLimited,
         .useDuration = true,
         .durationHours = 24},
        {.name = "Sign", .productId = "sign", .getsCoins = 70, .isConsumable = false}};
    const int64_t before = Count(CurrencyType::coins);
    shop.BuyProduct("box");
    EXPECT_EQ(store.sold, std::vector<std::string>{"box"});
    EXPECT_EQ(Count(CurrencyType::coins), before);
    store.Deliver("box", "t1");
    game.Frame();
    KoruPlayerSettings::instance()->ReloadModel();
    store.Deliver("box", "t1"); // again, after a start in between
    EXPECT_EQ(Count(CurrencyType::coins), before + 500);
    EXPECT_EQ(store.consumed, (std::vector<std::string>{"t1", "t1"}));
    EXPECT_TRUE(PoolCueConfig::instance()->GetCueForName("Tideline")->isOwned());
    store.Deliver("sign", "");
    store.Deliver("sign", "");
    EXPECT_EQ(Count(CurrencyType::coins), before + 570) << "it is owned for good";

    EXPECT_FALSE(EnergyManager::instance()->isFreeEnergy());
    store.Deliver("day", "t2");
    EXPECT_TRUE(EnergyManager::instance()->isFreeEnergy());
    game.time.Advance(86401);
    EXPECT_FALSE(EnergyManager::instance()->isFreeEnergy());
}

TEST(Store, GivesAnOfferThatWasPaidThoughTheGameEndedMeanwhile) {
    SellingStore store;
    const TestFolder device;
    InAppPromotion lanterns{.Id = "lanterns"}, fortune{.Id = "fortune"};
    lanterns.PromotionBundle = {.productId = "box", .getsCoins = 777};
    fortune.PromotionBundle = {.productId = "box", .getsCoins = 99'999};
    {
        TestGame game;
        InAppPromotionDB::instance()->promotionList = {lanterns, fortune};
        InAppPromotionManager::instance()->Buy(lanterns);
        game.CloseWindow(device.path);
    }
    TestGame later; // the offer is over
    later.BringFiles(device.path);
    InAppPurchase::instance()->products = {{.name = "Box", .productId = "box", .getsCoins = 500}};
    const int64_t before = Count(CurrencyType::coins);
    store.Deliver("box", "t1");
    store.Deliver("box", "t1");
    EXPECT_EQ(Count(CurrencyType::coins), before + 777);
    InAppPurchase::instance()->BuyProduct("box");
    store.Deliver("box", "t2");
    EXPECT_EQ(Count(CurrencyType::coins), before + 1277) << "this was the pack itself";

    InAppPromotionDB::instance()->promotionList = {fortune};
    InAppPromotionManager::instance()->Buy(fortune);
    store.onPurchaseComplete({"box", KoruInAppPurchase::PurchaseResponseCode::Canceled, {}});
    store.Deliver("box", "t3");
    EXPECT_EQ(Count(CurrencyType::coins), before + 1777) << "the offer was declined";
}

TEST(Store, GivesTimeOnTopOfWhatIsLeft) {
    constexpr double hour = 3600;
    struct Case {
        const char* before;
        double age; // of a day that was bought
        bool keepsTheLonger;
        double hours;
    };
    for (const Case& c : {Case{"over for long", 48 * hour, false, 1},
                          {"an hour is left", 23 * hour, false, 2},
                          {"most is left", hour, true, 23},
                          {"minutes are left", 23.9 * hour, true, 1}}) {
        SellingStore store;
        TestGame game;
        ConfigBase::instance()->overrideEnergyDurationOnlyIfBigger = c.keepsTheLonger;
        InAppPurchase::instance()->products = {{.name = "Hour",
                                                .productId = "hour",
                                                .isItemActive = true,
                                                .item = PlayerInventory::Item::FreeEnergyLimited,
                                                .useDuration = true,
                                                .durationHours = 1}};
        KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::korudollars, 20);
        ASSERT_TRUE(EnergyManager::instance()->BuyFreePlay());
        game.time.Advance(c.age);
        store.Deliver("hour", "t1");
        EXPECT_NEAR(EnergyManager::instance()->limitedEnergyTimespanLeft().TotalSeconds(), c.hours * hour, 1)
            << c.before;
    }
}

TEST(Store, SellsNothingWhereThereIsNone) {
    const TestGame game;
    InAppPurchase& shop = *InAppPurchase::instance();
    std::vector<KoruInAppPurchase::PurchaseResponseCode> answers;
    const Subscription hearing = shop.onPurchased.Subscribe(
        [&](const InAppPurchase::PurchaseResponse& response) { answers.push_back(response.responseCode); });
    const int64_t before = Count(CurrencyType::coins);
    shop.BuyProduct("coins.purse");
    EXPECT_EQ(Count(CurrencyType::coins), before);
    shop.BuyProduct("welcome");
    shop.BuyProduct("welcome");
    EXPECT_EQ(Count(CurrencyType::coins), before + 100) << "what is free comes once";
    using enum KoruInAppPurchase::PurchaseResponseCode;
    EXPECT_EQ(answers, (std::vector{Canceled, Success, AlreadyOwned}));
    EXPECT_FALSE(shop.GetItemForName("Welcome")->canBeDisplayedInShop());
}

TEST(Sponsors, OfferOneTaskForACueAndPayItOnce) {
    TestGame game;
    const PoolCueDefinition& cue = *PoolCueConfig::instance()->GetDefaultCue();
    SponsoredRoom room{.isGivingSponsorships = true,
                       .bonusForMySeasonCueMin = 10,
                       .bonusForMySeasonCueMax = 20,
                       .timeIntervalForUpdateSponsorshipsInSeconds = 3600,
                       .taskProbabilities = {{1, 2}}};
    const auto ask = [&] { return AllSponsorships().GetSponsorshipsForRoomAndCue(room, {&room, 1}, cue); };
    const auto task = ask();
    ASSERT_TRUE(task);
    EXPECT_GE(task->reward().cost, 150);
    EXPECT_LE(task->reward().cost, 285);
    EXPECT_EQ(ask()->taskId(), task->taskId());
    game.time.Advance(-1e7);
    EXPECT_EQ(ask()->taskId(), task->taskId());

    constexpr auto currency = CurrencyType::korudollars; // that of the rooms
    const int64_t before = Count(currency);
    task->OnTrickshot();
    task->OnMatchEnd(false, currency);
    task->OnMatchEnd(true, currency);
    EXPECT_EQ(Count(currency), before + task->reward().cost);
    EXPECT_FALSE(ask()) << "done";
    game.time.Advance(3601);
    EXPECT_TRUE(ask());
    room.isGivingSponsorships = false;
    EXPECT_FALSE(ask());
}

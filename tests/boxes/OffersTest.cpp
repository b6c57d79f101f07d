#include "engine/TestGame.h"
#include "engine/render/Texture.h"
#include "foundation/FakeServer.h"
#include "profile/KoruPlayerSettings.h"
#include "store/AdBundle.h"
#include "store/InAppPromotionManager.h"

#include <gtest/gtest.h>

#include <array>
#include <cstdio>

namespace {

constexpr double offerHour = 3600;

InAppPromotion Gift() {
    InAppPromotion gift{.Id = "gift"};
    gift.PromotionBundle = {.name = "Lantern night", .productId = "gift", .getsCoins = 70, .freeItem = true};
    return gift;
}

// A file as tar lays it down.
std::string TarEntry(const std::string& name, const std::string& content) {
    std::array<char, 512> head{};
    std::snprintf(head.data(), 100, "%s", name.c_str());
    std::snprintf(&head[100], 8, "%07o", 0644);
    std::snprintf(&head[124], 12, "%011o", static_cast<unsigned>(content.size()));
    std::snprintf(&head[136], 12, "%011o", 0);
    head[156] = '0';
    std::snprintf(&head[257], 8, "ustar");
    std::fill_n(&head[148], 8, ' ');
    unsigned sum = 0;
    for (const char byte : head)
        sum += static_cast<unsigned char>(byte);
    std::snprintf(&head[148], 7, "%06o", sum);
    std::string entry(head.begin(), head.end());
    entry += content;
    entry.resize((entry.size() + 511) / 512 * 512);
    return entry;
}

TEST(OurGames, TellOfThemselvesNowAndThen) {
    TestGame game;
    FakeServer::Start();
    Assets::Find<InAppAdsConfig>("ads")->adMessageConfig = {
        {.adUID = "later", .actionLink = "https://one.example", .minVersion = 1000},
        {.adUID = "lanterns",
         .actionLink = "https://two.example",
         .playedGamesBeforeShow = 3,
         .maxNumShows = 2,
         .playedGamesBeforeShowAgain = 5}};
    AdBundle& ads = *AdBundle::instance();
    std::string shownAfter;
    for (int played = 0; played < 20; played++) {
        if (const auto ad = ads.MessageAdToShow()) {
            EXPECT_EQ(ad->adUID, "lanterns");
            ads.ReportShown(*ad);
            shownAfter += std::to_string(played) + " ";
        }
        KoruPlayerSettings::instance()->model.Change([](auto& player) { player.arcadeGamesPlayed++; });
    }
    EXPECT_EQ(shownAfter, "3 8 ");
}

} // namespace

TEST(Offers, AreThereForWhomAndWhenTheySay) {
    using Type = AccessFilter::AccessFilterType;
    using Join = AccessFilter::FilterConnectionType;
    const auto limited = [](InAppPromotion::TimerInfo timer) {
        InAppPromotion offer = Gift();
        offer.isTimeLimited = true;
        offer.timer = std::move(timer);
        return offer;
    };
    const auto filtered = [](std::vector<FilterLists> lists) {
        InAppPromotion offer = Gift();
        offer.filterInfo.OrFilters = std::move(lists);
        return offer;
    };
    const auto changed = [](auto change) {
        InAppPromotion offer = Gift();
        change(offer);
        return offer;
    };
    struct Case {
        const char* what;
        InAppPromotion offer;
        bool isThere;
    };
    // It is 2026-01-02 03:04:05; the player owns a lamp, is at level 5 and has bought nothing.
    for (const Case& c : {
             Case{"anybody's", Gift(), true},
             {"out of use", changed([](auto& offer) { offer.inUse = false; }), false},
             {"for a later version", changed([](auto& offer) { offer.requireMinVersion = 99; }), true},
             {"of nothing at all", InAppPromotion{.Id = "empty"}, false},
             {"still to come", limited({"01/02/2026 04:00:00", "", 5}), false},
             {"for five hours", limited({"01/02/2026 00:00:00", "", 5}), true},
             {"for two hours", limited({"01/02/2026 00:00:00", "", 2}), false},
             {"from now on", limited({"", "", 2}), true},
             {"over", limited({"", "01/01/2026 00:00:00", 0}), false},
             {"for owners", filtered({{Join::And, {{Type::Own, "lamp"}}}}), true},
             {"for all but owners", filtered({{Join::And, {{Type::Own, "lamp", true}}}}), false},
             {"above level 4", filtered({{Join::And, {{Type::AboveLevel, "4"}}}}), true},
             {"above level 5", filtered({{Join::And, {{Type::AboveLevel, "5"}}}}), false},
             {"for both", filtered({{Join::And, {{Type::Own, "lamp"}, {Type::InState, "Buyer"}}}}), false},
             {"for either", filtered({{Join::Or, {{Type::Own, "lamp"}, {Type::InState, "Buyer"}}}}), true},
             {"for the second list",
              filtered({{Join::And, {{Type::InState, "Buyer"}}}, {Join::And, {{Type::Own, "lamp"}}}}), true},
         }) {
        const TestGame game;
        PlayerInventory::instance()->BuyItem("lamp", false);
        KoruPlayerSettings::instance()->model.Change([](auto& player) { player.rankLevelDouble = 4.2; });
        InAppPromotionDB::instance()->promotionList = {c.offer};
        EXPECT_EQ(InAppPromotionManager::instance()->Active().size(), c.isThere) << c.what;
    }
}

TEST(Offers, ThatCostNothingComeOnceAndEndWhenTheySay) {
    TestGame game;
    InAppPromotionManager& offers = *InAppPromotionManager::instance();
    InAppPromotion brief = Gift();
    brief.Id = "brief";
    brief.isTimeLimited = true;
    brief.timer.durationHours = 3;
    InAppPromotionDB::instance()->promotionList = {Gift(), brief};
    offers.SetSeen(brief); // its time begins
    game.time.Advance(2 * offerHour);
    ASSERT_EQ(offers.Active().size(), 2u);
    EXPECT_EQ(*offers.End(brief) - game.time.utc, static_cast<Ticks>(offerHour * ticksPerSecond));
    game.time.Advance(2 * offerHour);
    ASSERT_EQ(offers.Active().size(), 1u);

    const WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    const int64_t before = wallet.CurrencyCount(CurrencyType::coins);
    for (int finger = 0; finger < 3; finger++)
        offers.Buy(Gift());
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::coins), before + 70);
    EXPECT_TRUE(offers.Active().empty());
    EXPECT_FALSE(InAppPurchase::instance()->GetItemForProductId("gift")) << "a pack of that id costs money";
}

TEST(OurGames, ComeInABundleThatIsKept) {
    ProtoModels::InAppAdsModel model;
    for (const auto& [link, weight] :
         {std::pair{"https://one.example", 0.0f}, {"https://two.example", 5.0f}}) {
        auto& ad = model.adConfig.AddNew();
        ad.actionLink = link;
        ad.weight = weight;
    }
    model.adConfig.AddNew().actionLink = "a.package"; // of a store that is not here
    model.secondsTillPoll = 1000;
    const Bytes png = Image(4, 2, {255, 0, 0, 255}).EncodePng();
    const std::string archive = TarEntry("ads/icons.png", {png.begin(), png.end()}) +
                                TarEntry("ads/icons.txt", R"({"sprites": []})") + TarEntry("readme", "?") +
                                TarEntry("ads/model.bytes", AsText(model)) + std::string(1024, '\0');
    const TestFolder device;
    {
        TestGame game;
        const auto server = FakeServer::Start();
        Assets::Find<InAppAdsConfig>("ads")->serverURL = "https://ads.example/bundle";
        AdBundle& ads = *AdBundle::instance();
        EXPECT_TRUE(ads.ChooseAdsToDisplay().empty());
        game.Frame();
        ASSERT_EQ(server->queries.size(), 1u);
        EXPECT_EQ(server->queries[0].url, "https://ads.example/bundle?app=ads&t=0");
        server->Answer(0, archive);
        game.Frame();
        const auto shown = ads.ChooseAdsToDisplay();
        ASSERT_EQ(shown.size(), 2u);
        EXPECT_EQ(shown[0]->actionLink, "https://two.example") << "the heavier one";
        EXPECT_EQ(ads.GetBundle().texture->Width(), 4);
        game.Frames(30, 31);
        EXPECT_EQ(server->queries.size(), 1u) << "not yet";
        game.Frames(10, 31);
        ASSERT_EQ(server->queries.size(), 2u);
        server->Answer(1, archive.substr(0, archive.size() - 1024 - 500)); // cut off on its way
        game.Frame();
        EXPECT_EQ(ads.ChooseAdsToDisplay().size(), 2u);
        game.CloseWindow(device.path);
    }
    TestGame later;
    later.BringFiles(device.path);
    EXPECT_EQ(AdBundle::instance()->ChooseAdsToDisplay().size(), 2u);
}

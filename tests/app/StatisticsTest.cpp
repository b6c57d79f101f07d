#include "analytics/AWSFirehoseAnalytics.h"
#include "base/Base64.h"
#include "cues/PoolCueConfig.h"
#include "foundation/FakeServer.h"
#include "store/InAppPurchase.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

using testing::ElementsAre;

class Statistics : public testing::Test {
protected:
    Statistics() {
        setenv("POOL_STATISTICS", "https://h.example/records", 1);
        server->answer = [](const std::string&) { return "{}"; };
        sender = &game.GetScene().Make("Statistics").Add<AWSFirehoseAnalytics>();
    }
    ~Statistics() override { unsetenv("POOL_STATISTICS"); }

    // All that has arrived: kind, "item_id" and number of the session.
    std::vector<std::string> Arrived() {
        game.Frames(2, 6);
        std::vector<std::string> lines;
        for (const HttpQuery& query : server->queries) {
            if (query.url != "https://h.example/records") continue;
            const auto batch = nlohmann::json::parse(*query.body);
            for (const auto& entry : batch["Records"]) {
                const auto record = nlohmann::json::parse(*FromBase64(std::string(entry["Data"])));
                const auto& texts = record["attributes"];
                sessions.insert(texts["session_id"]);
                lines.push_back(std::string(texts["event_type"]) + " " + texts.value("item_id", "-") + " " +
                                std::to_string(static_cast<int>(record["metrics"]["session_num"])));
            }
        }
        server->queries.clear();
        return lines;
    }

    TestGame game;
    std::shared_ptr<FakeServer> server = FakeServer::Start();
    AWSFirehoseAnalytics* sender = nullptr;
    std::set<std::string> sessions;
};

TEST_F(Statistics, TellWhatHappensAndWhenThePlayerIsHere) {
    const PoolCueDefinition& cue = *PoolCueConfig::instance()->GetUsedCue();
    Analytics::CueOwnedEvent(&cue, true).Send();
    Analytics::CueOwnedEvent(nullptr, true).Send(); // of nothing, nothing is told
    EXPECT_THAT(Arrived(), ElementsAre("session_start - 0", "cue_owned " + cue.cueName + " 1"));

    game.app.SetFocused(false);
    game.time.Advance(10);
    game.app.SetFocused(true);
    EXPECT_THAT(Arrived(), ElementsAre("application_focus_false - 1", "application_focus_true - 1"));
    EXPECT_EQ(sessions.size(), 1u);

    game.app.SetFocused(false);
    game.time.Advance(31);
    game.app.SetFocused(true);
    EXPECT_THAT(Arrived(), ElementsAre("application_focus_false - 1", "session_start - 1"));
    EXPECT_EQ(sessions.size(), 2u);

    // A window that was minimised tells of it twice.
    game.app.SetFocused(false);
    game.app.SetPaused(true);
    game.time.Advance(31);
    game.app.SetPaused(false);
    game.app.SetFocused(true);
    EXPECT_THAT(Arrived(), ElementsAre("application_focus_false - 2", "application_pause_true - 2",
                                       "session_start - 2", "application_focus_true - 3"));
}

// A store that takes its time. It is there before the game starts.
struct SlowStore : KoruInAppPurchase {
    SlowStore() { Provide(this); }
    ~SlowStore() override { Provide(nullptr); }
    void buy(const std::string&) override {}
};
struct StatisticsOfAStore : SlowStore, Statistics {};

TEST_F(StatisticsOfAStore, TellWhatTheMoneyWasFor) {
    const auto& products = InAppPurchase::instance()->products;
    const std::string id = std::ranges::find(products, false, &InAppObject::freeItem)->productId;
    const PoolCueDefinition* cue = PoolCueConfig::instance()->GetUsedCue();
    InAppPurchase::instance()->BuyProduct(id, [=] { return Subject(cue); });
    for (const char* token : {"t1", "t2"}) // the second one comes from another evening
        KoruInAppPurchase::instance().onPurchaseComplete(
            {id, KoruInAppPurchase::PurchaseResponseCode::Success, token});
    EXPECT_THAT(Arrived(), ElementsAre("session_start - 0", "_monetization.purchase " + cue->cueName + " 1",
                                       "_monetization.purchase - 1"));
}

TEST_F(Statistics, TellOnceWhatWasBoughtForMoney) {
    const auto& products = InAppPurchase::instance()->products;
    const auto sold = std::ranges::find(products, false, &InAppObject::freeItem);
    const KoruInAppPurchase::PurchaseResponse bought{sold->productId,
                                                     KoruInAppPurchase::PurchaseResponseCode::Success, "t1"};
    for (int reports = 0; reports < 2; reports++)
        KoruInAppPurchase::instance().onPurchaseComplete(bought);
    EXPECT_THAT(Arrived(), ElementsAre("session_start - 0", "_monetization.purchase - 1"));
}

TEST(StatisticsOff, WithoutAnAddressNothingIsWrittenDown) {
    TestGame game;
    RecordFolder::Open();
    game.GetScene().Make("Statistics").Add<AWSFirehoseAnalytics>();
    Analytics::StarRateEvent(5).Send();
    game.Frames(3, 6);
    EXPECT_FALSE(std::filesystem::exists(game.folder.path / "analytics.bytes"));
}

} // namespace

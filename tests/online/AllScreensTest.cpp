#include "app/PaidTaps.h"
#include "base/Random.h"
#include "career/CityDefinition.h"
#include "career/PlayerCareerStages.h"
#include "economy/EnergyManager.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Interface.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/core/RecordFolder.h"
#include "foundation/requests/CompetitionRequests.h"
#include "online/Explorer.h"
#include "online/ServedGame.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/RateSettings.h"
#include "screens/menus/FirstLesson.h"
#include "screens/store/CouponLayer.h"
#include "store/InAppPromotionManager.h"
#include "ui/navigation/NavigationManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// The whole game by touches alone, from the start screen, on five evenings of one player.

namespace {

void Own(int64_t money, int chips) {
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    wallet.SetCurrency(CurrencyType::coins, money);
    wallet.SetCurrency(CurrencyType::korudollars, money);
    EnergyManager::instance()->SetOwnedPlayCoins(chips);
}

void PassStages(int count) {
    PlayerCareer& career = *PlayerCareer::instance();
    for (int i = 0; i < count; i++)
        career.scoreDAO.Change(
            career.GetStageScore(PlayerCareerStages::instance()->stages[static_cast<size_t>(i)]->stageId),
            [](auto& score) { score.stars = 3; });
    career.SetMaxStageReached(count);
}

struct Phone : KoruSupportMenu {
    std::string appUrl(const std::string&, bool) override { return "https://store.example"; }
    void showRateApp(const std::string&) override {}
    bool canShowFacebookLike() override { return true; }
    void SubmitFeedback(const std::string&, const std::string&, const std::string&) override {}
};

struct EveningOf {
    const char* whom;
    void (*prepare)();
};
const EveningOf evenings[] = {
    {"a newcomer", [] {}},
    {"somebody without a coin, who has played online",
     [] {
         Own(0, 0);
         PassStages(13);
         KoruPlayerSettings::instance()->model.Change([](auto& player) { player.multiplayerWins = 5; });
     }},
    {"a rich man who has won a city",
     [] {
         ConfigBase::instance()->cloudSyncType = ConfigBase::KoruFileIOCloudSyncTypes::KoruSnapshotCloudSync;
         Own(1'000'000, 100);
         PassStages(30);
         CityDefinition& city = *BossCities::instance()->cityList.front();
         city.SetWonInARow(static_cast<int>(city.players.size()));
         PlayerCareer::instance()->progressDAO.Change([](auto& progress) { progress.citiesTold = 1; });
         KoruPlayerSettings::instance()->model.Change(
             [](auto& player) { player.hasLoggedIntoFacebook = player.canCloudSync = true; });
         KoruSupportMenu::Use(std::make_unique<Phone>());
         for (int i = 0; i < 20; i++)
             RateSettings::instance()->OnMultiplayerGameWon();
     }},
    {"a developer, with all that can be switched on",
     [] {
         ConfigBase& config = *ConfigBase::instance();
         config.isDebug = config.isDebugOnDevice = config.useDeck = true;
         config.realtimeUrl = "nats://127.0.0.1:1";
         InAppPromotion offer{.Id = "gift", .RedirectLink = "internal://onlineEventsList"};
         offer.PromotionBundle = {.name = "Gift", .productId = "gift", .getsCoins = 50, .freeItem = true};
         InAppPromotionDB::instance()->promotionList = {offer};
     }},
};

// Screens that these evenings do not lead to.
const std::set<std::string> elsewhere{
    "PoolIntroLayer",                 // where Interface.json names no other beginning: StartTest
    "PassedMessagesLayer",            // nobody has passed him: CareerMapTest
    "QuillonRateDialog",              // never asks as it ships: RateTest
    "SelectCardsBeforeMatchScreen",   // its switch is off
    "MultiplayerTrainingSelectLayer", // one of many rows: RoomsTest
    "Highlighter",                    // the first evening: LessonTest
    "NoticeDialog",                   // before a log-in, which only phones have
    "CouponLayer",                    // there is no service for codes
    "ConnectedCardsDisplay",          // no cue is put together from parts: GoodsTest
    "PartsOfKind",                    // ... nor sold whole
    "CuesArrivedDialog",
    "FlipCardScreen",  // its switch is off: GoodsTest
    "OneDrinkDialog",  // so is its one: GoodsTest
    "OpenCardScreen",  // ... and its one: GoodsTest
    "PaycheckScreen",  // the same gift was found in the store: GoodsTest
    "MessageAd",       // no game of ours tells of itself: OffersTest
    "BonusLayer",      // real money buys nothing here: GoodsTest
    "ReplayDownload",  // after a run that was sent: EventScreenTest
    "ResolveConflict", // a second device: CloudSaveTest
};

// What a touch changes nothing of, and is shown so.
constexpr const char* quiet[] = {
    "Startup back",             // while saves are fetched
    "/Stages/row",              // closed ones
    "/Slots/row",               // without a box
    "/Countries/List/Rows/row", // the chosen one
    "/About/row",               // the page that is open
    "RoomTab(Clone)",           // the room that is open
    "Simple/List/Row/row#1",    // the cue in his hands: GoodsTest
    "Member(Clone)/row",        // the player himself
    "Safe/Gifts/Gift#1",        // the list that is open
    "Safe/Gifts/All#1",         // nobody to choose
    "OpenedCard(Clone)",        // money: only cards lead on
    "Rows/FileRow(Clone)",      // the chosen one
    "Developer/Box/C",          // gives what that screen does not show
    "Developer/Box/Money",      // ... as these do
    "Developer/Box/Boxes",
    "Developer/Box/Energy",     // ... and takes it
    "LootTestLine(Clone)/Steps" // chooses the next box
};

bool IsQuiet(const std::string& button) {
    return std::ranges::any_of(quiet, [&](const char* part) { return button.find(part) != button.npos; });
}

// It takes minutes: the check all_screens.
TEST(AllScreens, AreReachedByTouchesAndEveryButtonDoesSomething) {
    if (!std::getenv("ALL_SCREENS")) GTEST_SKIP();
    const TestFolder folder, device;
    TestBackend server(folder.path / "server");
    std::atomic<int64_t> now = 1'767'323'045; // that of the test's clock
    server.now = [&] { return now.load(); };
    server.AddSamples();
    Explorer explorer;
    std::set<std::string> screens;
    for (const EveningOf& evening : evenings) {
        Chance::SeedAll(1);
        ServedGame game(server, device.path);
        evening.prepare();
        FirstLesson::SetKnown();
        const Screen screen{1280, 720};
        const PaidTaps interface { game.app, game.input };
        Scenes::Load("Main");
        game.Frames(10);
        explorer.Explore(game);
        std::printf("%s: %d touches so far\n", evening.whom, explorer.touches);
        for (const auto& entry : NavigationManager::instance()->objects)
            if (!entry.templateName.empty()) screens.emplace(entry.Name());
        // He has won in the competition of the week, which is over when he comes back.
        game.Ask(std::make_shared<UpdateRequest>(1000, "Ann", "ireland"),
                 &KoruServerRequestsBackend::ExecuteRequestAllInterfacesRequest);
        game.KeepFiles(device.path);
        now += 8 * 86400;
    }
    screens.erase("Startup"); // it comes by itself, and may have gone before anybody looks: StartTest
    for (const std::string& name : screens)
        EXPECT_NE(explorer.reached.contains(name), elsewhere.contains(name)) << name;
    for (const std::string& button : explorer.Idle())
        EXPECT_TRUE(IsQuiet(button)) << button << " does nothing";
    for (const std::string& error : explorer.errors)
        EXPECT_TRUE(error.find("OnTextureFetchComplete") != error.npos) << error; // nobody has his picture
    EXPECT_THAT(explorer.wrongWaysBack, testing::IsEmpty());
}

TEST(AllScreens, WithoutANetworkNoDoorLeadsNowhere) {
    if (!std::getenv("ALL_SCREENS")) GTEST_SKIP();
    TestGame game;
    RecordFolder::Open();
    FirstLesson::SetKnown();
    const Screen screen{1280, 720};
    const Interface interface { game.app, game.input };
    Scenes::Load("Main");
    game.Frames(10);
    Explorer explorer;
    explorer.Explore(game);
    for (const char* needsServer : {"LeaderboardsLayer", "AppMessagesDialog", "OnlineEventsListScreen",
                                    "ServerStagesScreen", "MyTeamLayer", "MultiplayerLayer"}) {
        EXPECT_TRUE(NavigationManager::instance()->GetObject(needsServer)) << needsServer;
        EXPECT_FALSE(explorer.reached.contains(needsServer)) << needsServer;
    }
}

} // namespace

/*
 * Follows the player's record through its life: made or loaded at the first Player() call, raised
 * to the present version, changed through the settings and the wallet, and written to
 * player.bytes. Most tests compare three views of it, namely the model in memory, the file on the
 * disk and what listeners are told. A test that needs an older or a broken record puts the file in
 * place before the player loads it, or calls ReloadModel afterwards. The rest check figures worked
 * out from the record, such as ratings, ranks, sessions and the name shown to others.
 */
#include "engine/TestGame.h"
#include "foundation/FakeServer.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/PlayerFacts.h"
#include "profile/GameAchievementsConfig.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/ProfileData.h"
#include "records/Hex.h"
#include "records/KoruFileIO.h"
#include "records/models/server/FriendsProfiles.h"
#include "records/models/server/RequestCache.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

using ProtoModels::PlayerModel;

struct PlayerTest : testing::Test {
    TestGame game;
    ConfigBase& config = *ConfigBase::instance();

    // These defaults must stand before the first Player() call, because a new player takes version
    // and volumes from them.
    PlayerTest() {
        config.initialPlayerVersion = 8;
        config.initialVolumeLevel = 50;
    }
    KoruPlayerSettings& Player() { return *KoruPlayerSettings::instance(); }
    PlayerModel& Model() { return const_cast<PlayerModel&>(Player().Model()); } // to write what is not saved
    std::filesystem::path File() { return game.folder.path / "player.bytes"; }
    std::shared_ptr<PlayerModel> OnDisk() {
        // Waits for pending writes. A test that asks whether something was written at once must
        // read the file itself instead.
        KoruFileIO::instance().Finish();
        return ProtoIO::LoadFromByteStream<PlayerModel>(Files::Read(File()).value_or(Bytes{}));
    }
    void Write(const PlayerModel& model) {
        Files::WriteAtomically(File(), *ProtoIO::SerializeToByteArray(&model));
    }
};

TEST_F(PlayerTest, ANewPlayerStandsInTheFileAtOnce) {
    Player();
    auto written = OnDisk();
    ASSERT_TRUE(written);
    EXPECT_EQ(written->creationTime, game.time.utc);
    // Times follow the clock, so they are cleared before the bytes are compared.
    written->creationTime = written->lastTimeMoodBoost = 0;
    // 25 coins, version 8, half a mood, three volumes, "English"
    EXPECT_EQ(Written(*written),
              "48 19 d0 02 08 dd 04 00 00 00 3f 85 05 00 00 48 42 8d 05 00 00 48 42 e5 05 00 00 48 42"
              " da 07 07 45 6e 67 6c 69 73 68");
}

// A version 7 record gets its ambient volume from the sfx volume, 30, and is saved again as
// version 8. A record that already has version 8 keeps its own 12, although its sfx volume is
// still 30.
TEST_F(PlayerTest, OldRecordsAreRaisedAndNewOnesLeftAlone) {
    PlayerModel old;
    old.version = 7;
    old.sfxVolume = 30;
    Write(old);
    EXPECT_EQ(Model().version, 8);
    EXPECT_EQ(Model().ambientVolume, 30);
    EXPECT_EQ(OnDisk()->version, 8);

    old.version = 8;
    old.ambientVolume = 12;
    Write(old);
    Player().ReloadModel();
    EXPECT_EQ(Model().ambientVolume, 12);
}

// The unreadable bytes are kept under another name and the log mentions the file. Only then may
// the new player with 25 coins take the place of the old file.
TEST_F(PlayerTest, ADamagedFileIsSetAsideBeforeANewPlayerBegins) {
    Log::Capture log;
    const Bytes damaged = {0xFF, 0xFF, 0xFF};
    Files::WriteAtomically(File(), damaged);
    EXPECT_EQ(Model().coins, 25);
    EXPECT_TRUE(log.Contains("player.bytes"));
    EXPECT_EQ(Files::Read(game.folder.path / "player.bytes.damaged1"), damaged);

    Files::WriteAtomically(File(), {}); // reads well, and holds nobody
    Player().ReloadModel();
    EXPECT_EQ(Model().coins, 25);
    EXPECT_EQ(Model().sfxVolume, 50);
}

TEST_F(PlayerTest, APurchaseIsOnTheDiskAtOnce) {
    auto purchase = std::make_shared<ProtoModels::InAppPurchaseDAO>();
    purchase->receipt = "r1";
    Player().AddPurchase(purchase);
    // Read without OnDisk(), whose Finish would hide a write that was still waiting.
    const auto written = ProtoIO::LoadFromByteStream<PlayerModel>(Files::Read(File()).value());
    ASSERT_EQ(written->purchases.size(), 1u);
    EXPECT_EQ(written->purchases[0]->receipt, "r1");
    EXPECT_TRUE(Player().IsPurchaseConsumed("r1"));
}

TEST_F(PlayerTest, ChangesReachTheDiskWithTheFrame) {
    Player().SetName("Alex");
    // More than the wallet may hold, so the count stops at the maximum. Taking 5 from an empty
    // purse likewise leaves 0, not -5.
    Player().walletManager->AddCurrency(CurrencyType::coins, 2'000'000'000);
    Player().walletManager->TakeCurrency(CurrencyType::korudollars, 5);
    game.Frame();
    EXPECT_EQ(OnDisk()->name, "Alex");
    EXPECT_EQ(OnDisk()->coins, WalletManager::MaxCurrencyCount(CurrencyType::coins));
    EXPECT_EQ(OnDisk()->lumoDollars, 0);
    EXPECT_EQ(PlayerFacts::Current().Name(), "Alex");
}

TEST_F(PlayerTest, WhoShowsTheRecordHearsOfEveryChange) {
    int64_t shown = 0;
    // Reset counts as a change too: the listener sees 25 + 5 = 30 and then the 25 of a new player.
    const Subscription counter = Player().model.onChange.Subscribe([&] { shown = Model().coins; });
    Player().walletManager->AddCurrency(CurrencyType::coins, 5);
    EXPECT_EQ(shown, 30);
    Player().ResetEverything();
    EXPECT_EQ(shown, 25);
}

TEST_F(PlayerTest, AShownCloudCopyNeverReachesTheFile) {
    ProtoModels::CloudSyncData cloud;
    PlayerModel theirs;
    theirs.coins = 900;
    auto& file = cloud.files.AddNew();
    file.key = "player.bytes";
    file.data = ProtoIO::SerializeToByte64(theirs);
    // A separate settings object built from the cloud's record. Changing its coins and name, even
    // with a frame after it, must leave the player's own file at 25 coins.
    const auto shown = Player().CreateFromData(&cloud);
    EXPECT_EQ(shown->walletManager->CurrencyCount(CurrencyType::coins), 900);
    shown->walletManager->AddCurrency(CurrencyType::coins, 1);
    shown->SetName("Somebody");
    game.Frame();
    EXPECT_EQ(OnDisk()->coins, 25);
    // Data that cannot be read gives a new player's record, not a failure.
    file.data = "no record";
    EXPECT_EQ(Player().CreateFromData(&cloud)->Model().coins, 25);
}

// "You" stands for a missing name, whatever its case, so setting "YOU" defines none. An unknown
// language falls back to English.
TEST_F(PlayerTest, NamesAndLanguages) {
    EXPECT_EQ(Player().GetName(), "You");
    Player().SetName("YOU");
    EXPECT_FALSE(Player().isNameDefined());
    Model().language = "Klingon";
    EXPECT_EQ(Player().CurrentLanguage(), "English");
    Player().SetCurrentLanguage("Russian");
    EXPECT_EQ(Player().CurrentLanguage(), "Russian");
}

TEST_F(PlayerTest, ALikePaysOnce) {
    // The comma calls Player() before the broadcast, so that the player exists to hear it. The
    // second round must pay nothing.
    for (int i = 0; i < 2; i++)
        Player(), KoruNotificationCenter::instance()->Broadcast("Like.Success");
    EXPECT_EQ(Model().coins, 25 + config.coinsForLike);
}

// A break of 299 seconds continues the session and counts one return; 300 seconds begin another. A
// start without an end before it also begins a new one, however short the break.
TEST_F(PlayerTest, ABreakOfFiveMinutesBeginsANewSession) {
    const auto after = [&](double seconds) { game.time.Advance(seconds); };
    Player().StartSession();
    after(60);
    Player().EndSession();
    after(299);
    Player().StartSession();
    EXPECT_EQ(Model().usageDataList.size(), 1u);
    EXPECT_EQ(Model().usageDataList.back()->countTimesCameBack, 1);
    Player().EndSession();
    after(300);
    Player().StartSession();
    EXPECT_EQ(Model().usageDataList.size(), 2u);
    Player().StartSession(); // the game was killed without a pause
    EXPECT_EQ(Model().usageDataList.size(), 3u);
    // Another hundred would make 103 sessions; the list stops at 100.
    for (int i = 0; i < 100; i++)
        after(300), Player().StartSession();
    EXPECT_EQ(Model().usageDataList.size(), 100u) << "the record of many years stays small";
}

TEST_F(PlayerTest, TheUsualHourIsThatOfTheMiddleDay) {
    constexpr Ticks hour = 3600 * ticksPerSecond;
    // Whole-number division cuts the time down to the start of a UTC day, so the hours added below
    // are hours of that day and the two after it.
    const Ticks day = game.time.utc / (24 * hour) * (24 * hour);
    // The days begin at 21.5, 8 and 7.25, and in order of size 8 is in the middle. The start at 23
    // is a second session on the middle day.
    for (const double start : {21.5, 24 + 8.0, 24 + 23.0, 48 + 7.25})
        Model().usageDataList.AddNew().timeSessionStart = day + static_cast<Ticks>(start * hour);
    EXPECT_EQ(Player().commonHourWhenPlayerStartsPlaying(), 8);
}

TEST_F(PlayerTest, StatisticsKeepTheNewestGames) {
    config.maxStatsKept = 100;
    // Games 0 to 100 are added with room for 100, so game 0 drops out. The last 20 are then 81 to
    // 100, oldest first.
    for (int i = 0; i < 101; i++) {
        auto game = std::make_shared<ProtoModels::MultiplayerStats::GameStats>();
        game->gameIndex = i;
        Player().AddStat(game);
    }
    EXPECT_EQ(Model().multiplayerStats->games.size(), 100u);
    EXPECT_EQ(Player().GetLastStats(20)->games[0]->gameIndex, 81);
    EXPECT_EQ(Model().multiplayerStats->games[0]->gameIndex, 1);
    for (const auto& [room, won] : {std::pair("den", 4), {"club", 3}})
        Player().model.Change(Player().GetOrCreateRoomStats(room),
                              [&](auto& stats) { stats.trophies = won; });
    EXPECT_EQ(Player().trophies(), 7);
}

TEST_F(PlayerTest, CuesHaveTheirPlaces) {
    // Place 3 in an empty list fills places 0 to 2 with empty names. Place -1 adds nothing.
    Player().AddCueToSelected("Ash", 3);
    Player().AddCueToSelected("Oak", -1);
    EXPECT_EQ(Player().SelectedCueNames(), (std::vector<std::string>{"", "", "", "Ash"}));
}

TEST_F(PlayerTest, RatingsFollowTheOdds) {
    struct Case {
        float own, other, score, result;
    };
    // The change is 30 times the score less the expected score. Equal ratings expect 0.5, hence 15
    // up or down; 1600 against 1200 expects about 0.909, so a win adds 2.7 and a loss takes 27.3.
    // A rating of 0 counts as 1200, a loss at 305 stops at 300, and an opponent without a number
    // changes nothing.
    for (const Case& c : {Case{1200, 1200, 1, 1215},
                          {1200, 1200, 0, 1185},
                          {1600, 1200, 1, 1602.7f},
                          {1600, 1200, 0, 1572.7f},
                          {0, 1200, 1, 1215},
                          {305, 300, 0, 300},
                          {1600, NAN, 0, 1600}}) {
        Model().eloRating = c.own;
        Player().UpdateEloRating(c.score, c.other);
        EXPECT_NEAR(Model().eloRating, c.result, 0.05f) << c.own << " against " << c.other;
    }
    // Until the fourth win the lobby shows the rating without its last digit, 123 for 1234.9.
    // After that it shows 1234, with the fraction cut off and not rounded.
    Model().eloRating = 1234.9f;
    Model().multiplayerWins = 3;
    EXPECT_EQ(Player().GetLobbyEloRating(), 123);
    Model().multiplayerWins = 4;
    EXPECT_EQ(Player().GetLobbyEloRating(), 1234);

    // A rating of 1200 lies outside the first range and inside the other two. The one with
    // priority 1 is taken, so an even win adds 20 * 0.5 = 10.
    Player().kFactorRanges = {
        {.maxRating = 1000, .k = 10}, {.minRating = 1100, .priority = 1, .k = 20}, {.k = 40}};
    Model().eloRating = 1200;
    Player().UpdateEloRating(1, 1200);
    EXPECT_FLOAT_EQ(Model().eloRating, 1210);
}

TEST_F(PlayerTest, ExperienceClimbsTheLadder) {
    EXPECT_EQ(KoruPlayerSettings::GetExperienceToGive(6, 16), 82);
    // The sum is far beyond 32 bits, so 35ll makes the multiplication run in 64.
    EXPECT_EQ(KoruPlayerSettings::GetExperienceToGive(INT32_MAX, 0),
              50 + 150 + 200 + 625 + 3000 + 35ll * (INT32_MAX - 150));

    GameAchievementsConfig ladder;
    // From 0, the first 100 of 150 points fill a level and the other 50 are a quarter of the next
    // 200, giving 1.25. A negative or undefined rank counts as 0.
    ladder.profileRankLevels = {{"", 100}, {"", 200}, {"", 300}};
    EXPECT_DOUBLE_EQ(ladder.GetNewRankLevel(0, 150), 1.25);
    EXPECT_DOUBLE_EQ(ladder.GetNewRankLevel(0.5, 50), 1);
    EXPECT_DOUBLE_EQ(ladder.GetNewRankLevel(-1e9, 50), 0.5);
    EXPECT_DOUBLE_EQ(ladder.GetNewRankLevel(std::nan(""), 50), 0.5);
    // With two levels left the rank stops at 1, the last index, however many points come; with
    // none it is 0.
    ladder.profileRankLevels.pop_back();
    EXPECT_DOUBLE_EQ(ladder.GetNewRankLevel(0, 1000), 1);
    ladder.profileRankLevels.clear();
    EXPECT_DOUBLE_EQ(ladder.GetNewRankLevel(0, 1000), 0);

    // Wins without any experience are paid when the record loads, 30 for three. Nothing above
    // calls Player(), so this file is there before the first load.
    PlayerModel winner;
    winner.version = 8;
    winner.multiplayerWins = 3;
    Write(winner);
    EXPECT_EQ(Model().rankExperienceLong, 30);
    game.Frame();
    EXPECT_EQ(OnDisk()->rankExperienceLong, 0); // given, not yet saved
}

TEST_F(PlayerTest, TheNameForOthersIsAskedForOnce) {
    ProfileData& profile = Player().profileData();
    // Whoever hears of a failure may read the name again.
    int failures = 0;
    const Subscription reader = profile.onRequestFailed.Subscribe([&](ProfileData& failed) {
        failures++;
        // Asking for the name inside the failure must not send the request again, or failures
        // would go beyond 1.
        EXPECT_EQ(failed.name(), "You");
    });
    EXPECT_EQ(profile.name(), "You"); // without a server
    EXPECT_EQ(failures, 1);

    const auto server = FakeServer::Start();
    // While the answer is awaited the name stays "You", and the second call sends no second query.
    EXPECT_EQ(profile.name(), "You");
    EXPECT_EQ(profile.name(), "You");
    EXPECT_EQ(server->queries.size(), 1u);
    ProtoModels::Pid id;
    id.pid = "77";
    server->Answer(0, AsText(id));
    game.Frame();
    EXPECT_EQ(profile.name(), "Guest-77");

    // With a login the loaded profile comes before the guest name. Its name is trimmed and cut to
    // the first word, and the slash in its id is escaped so that it stays one part of the address
    // path.
    Model().hasLoggedIntoFacebook = true;
    profile.LoadPlayerData();
    game.Frame();
    ProtoModels::FBPlayerProfile known;
    known.id = "a/b";
    known.name = " Alex van Dam ";
    server->Answer(1, AsText(known));
    game.Frame();
    EXPECT_EQ(profile.name(), "Alex");
    EXPECT_NE(profile.imageUrlSmall().find("/a%2Fb/picture?width=100&height=100"), std::string::npos);
    // Hiding the avatar hides the profile's name as well, and the guest name returns.
    Player().SetAvatarVisibleToOtherUsers(false);
    EXPECT_EQ(profile.name(), "Guest-77");
    EXPECT_EQ(profile.imageUrlSmall(), "");
}

} // namespace

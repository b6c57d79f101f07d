/*
 * Checks how energy refills with the clock, when play costs no energy, and what the player's
 * record keeps of items, chalks, achievements and possessions. Each test makes its own TestGame
 * first and moves that game's clock by hand, so the expected numbers can be worked out exactly.
 * Where a test needs a bought item from an earlier session, it writes playerInventory.bytes before
 * it first asks for the EnergyManager, which then meets it as a saved game.
 */
#include "economy/CollectableItemsManager.h"
#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "economy/LockCondition.h"
#include "economy/PlayerInventory.h"
#include "engine/TestGame.h"
#include "profile/GameAchievementsConfig.h"
#include "profile/KoruPlayerSettings.h"
#include "records/ProtoIO.h"
#include "records/models/goods/OwnedItemsDAO.h"

#include <gtest/gtest.h>

TEST(Energy, ComesBackByTheClockEvenAfterItWasSetBack) {
    TestGame game;
    EnergyControlConfig::instance()->maxEnergy = 50;
    EnergyControlConfig::instance()->secondsToRefreshPoint = 30;
    EnergyManager& energy = *EnergyManager::instance();
    // Moves the clock first and reads afterwards, so each expected value is the energy after that
    // many further seconds.
    const auto after = [&](double seconds) {
        game.time.Advance(seconds);
        return energy.GetCurrentEnergyValue();
    };
    EXPECT_EQ(after(0), 50) << "a new player has a full bar";
    // 50 - 45 leaves 5, and 60 seconds at 30 per point add 2, which makes 7. The hour after that
    // would add 120 but stops at the maximum of 50. The new zone must neither add nor take
    // anything.
    energy.SpendEnergy(45);
    game.time.zone = -6 * 3600 * ticksPerSecond; // a journey to the west
    EXPECT_FLOAT_EQ(after(60), 7);
    EXPECT_FLOAT_EQ(after(3600), 50);
    energy.SpendEnergy(50);
    EXPECT_EQ(after(-1e8), 0); // years back
    // Refilling goes on from the earlier time; waiting until the clock has caught up with the old
    // one would leave 0 here.
    EXPECT_FLOAT_EQ(after(60), 2);
    // 3e9 is more than the 2147483647 a 32-bit int can hold, and the count must still come out
    // positive.
    energy.GainEnergy(3e9f); // a present may be any number
    EXPECT_GT(energy.ownedPlayCoins(), 0);
}

TEST(Energy, IsFreeForWhoeverBoughtIt) {
    constexpr Ticks hour = 3600 * ticksPerSecond, day = 24 * hour;
    const Ticks now = TestTime().utc;
    const auto limited = [](Ticks purchase, Ticks lastCheck, Ticks left, Ticks duration) {
        return ProtoModels::OwnedItemDAO{"FreeEnergyLimited", purchase, lastCheck, left, duration};
    };
    struct Case {
        const char* bought;
        ProtoModels::OwnedItemDAO item;
        bool isFree;
    };
    // Age and time left can each end a limited item: bought two days ago it is over although a
    // whole day is left, and bought an hour ago it is over with 0 left. A last check two days
    // ahead of now ends it too. A duration of 0 means no end. In the last case now + INT64_MAX
    // does not fit into 64 bits.
    for (const Case& c : {Case{"something else", {.name = "NoAds"}, false},
                          {"for good", {.name = "FreeEnergy"}, true},
                          {"for a day, an hour ago", limited(now - hour, 0, day, day), true},
                          {"for a day, two days ago", limited(now - 2 * day, 0, day, day), false},
                          {"and played it away", limited(now - hour, 0, 0, day), false},
                          {"and set the clock back", limited(now, now + 2 * day, day, day), false},
                          {"without an end", limited(now - hour, 0, 0, 0), true},
                          {"for longer than time can tell", limited(now, 0, INT64_MAX, INT64_MAX), true}}) {
        const TestGame game;
        ProtoModels::OwnedItemsDAO owned;
        owned.ownedItems.AddNew() = c.item;
        Files::WriteAtomically(game.folder.path / "playerInventory.bytes",
                               *ProtoIO::SerializeToByteArray(&owned));
        EnergyManager& energy = *EnergyManager::instance();
        // With 10 in the bar, 11 is enough only if play is free; spending 4 then leaves 10 or 6.
        energy.SetEnergy(10);
        EXPECT_EQ(energy.HasEnoughEnergy(11), c.isFree) << c.bought;
        energy.SpendEnergy(4);
        EXPECT_EQ(energy.GetCurrentEnergyValue(), c.isFree ? 10 : 6) << c.bought;
    }
}

TEST(Energy, OfABoughtDayLastsADayWhateverTheClockSays) {
    constexpr double hour = 3600;
    TestGame game;
    EnergyManager& energy = *EnergyManager::instance();
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::korudollars, 20);
    ASSERT_TRUE(energy.BuyFreePlay());
    game.time.zone = 9 * 36'000'000'000; // a journey to the east
    EXPECT_EQ(energy.limitedEnergyTimespanLeft().TotalSeconds(), 24 * hour);
    // 720 frames of a minute make 12 hours, so half of the day is left.
    for (int second = 0; second < 12 * hour; second += 60)
        game.Frame(60);
    EXPECT_NEAR(energy.limitedEnergyTimespanLeft().TotalSeconds(), 12 * hour, 1);
    game.time.Advance(25 * hour);
    game.Frame();
    EXPECT_FALSE(energy.isFreeEnergy());
    game.time.Advance(-10 * hour);
    EXPECT_FALSE(energy.isFreeEnergy()) << "what is over stays over";
}

TEST(Energy, OfADayBoughtInAnEarlierVersionLastsAsLong) {
    constexpr Ticks hour = 3600 * ticksPerSecond;
    TestGame game;
    game.time.zone = -5 * hour;
    const Ticks bought = game.time.LocalNow() - 4 * hour; // it wrote local times
    ProtoModels::OwnedItemsDAO owned;
    // Taken as UTC, the purchase would seem 4 + 5 = 9 hours old and leave 15. Read as local time
    // it is 4 hours old and leaves 24 - 4 = 20.
    owned.ownedItems.AddNew() = {"FreeEnergyLimited", bought, bought, 23 * hour, 24 * hour};
    Files::WriteAtomically(game.folder.path / "playerInventory.bytes",
                           *ProtoIO::SerializeToByteArray(&owned));
    EXPECT_EQ(EnergyManager::instance()->limitedEnergyTimespanLeft().ticks, 20 * hour);
    // A purchase still kept as local time would now seem 9 hours old, so the result must not
    // follow the zone.
    game.time.zone = 0;
    EXPECT_EQ(EnergyManager::instance()->limitedEnergyTimespanLeft().ticks, 20 * hour);
}

TEST(Collectables, AreKeptInThePlayersRecord) {
    TestGame game;
    CollectableItemsManager& items = *CollectableItemsManager::instance();
    items.Change(items.GetItem("Ash"), [](auto& item) { item.totalCollectedCount = 3; });
    items.Change(items.GetChalk("Blue"), [](auto& chalk) { chalk.numOwned = 2; });
    // The reads below come after the reload, so they find 3 and 2 only if Change has put them into
    // the record.
    KoruPlayerSettings::instance()->ReloadModel();
    EXPECT_EQ(items.GetItem("Ash").totalCollectedCount, 3);
    EXPECT_EQ(items.GetChalk("Blue").numOwned, 2);
    EXPECT_EQ(items.GetItem("Oak").totalCollectedCount, 0);
}

TEST(Lock, OpensForWhatWasAchieved) {
    const TestGame game;
    // front() needs at least one achievement in the config. The lock holds just its name, so it
    // has to look up the state each time it is asked.
    const GameAchievementBase& feat = GameAchievementsConfig::instance()->achievements.front();
    LockCondition lock;
    lock.lockType = LockCondition::LockConditionType::Achievement;
    lock.achievementsToUnlock = {feat.name};
    EXPECT_TRUE(lock.isLocked());
    feat.Complete();
    EXPECT_FALSE(lock.isLocked());
}

TEST(OwnedItems, AreTakenAway) {
    const TestGame game;
    OwnedItems& owned = PlayerInventory::instance()->owned;
    for (int i = 0; i < 3; i++)
        owned.AddToOwned("Lamp", true);
    owned.AddToOwned("Rug", true);
    owned.RemoveOneItemFromOwned("Lamp");
    EXPECT_EQ(owned.GetNumberOfItemsOwned("Lamp"), 2);
    owned.RemoveAllItemsFromOwnedWithName("Lamp");
    EXPECT_FALSE(owned.isOwned("Lamp"));
    EXPECT_TRUE(owned.isOwned("Rug"));
}

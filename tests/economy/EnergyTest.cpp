#include "economy/CollectableItemsManager.h"
#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "engine/TestGame.h"
#include "profile/KoruPlayerSettings.h"

#include <gtest/gtest.h>

TEST(Energy, ComesBackByTheClockEvenAfterItWasSetBack) {
    TestGame game;
    EnergyControlConfig::instance()->maxEnergy = 50;
    EnergyControlConfig::instance()->secondsToRefreshPoint = 30;
    EnergyManager& energy = *EnergyManager::instance();
    const auto after = [&](double seconds) {
        game.time.Advance(seconds);
        return energy.GetCurrentEnergyValue();
    };
    EXPECT_EQ(after(0), 50) << "a new player has a full bar";
    energy.SpendEnergy(45);
    EXPECT_FLOAT_EQ(after(60), 7);
    EXPECT_FLOAT_EQ(after(3600), 50);
    energy.SpendEnergy(50);
    EXPECT_EQ(after(-1e8), 0); // years back
    EXPECT_FLOAT_EQ(after(60), 2);
}

TEST(Collectables, AreKeptInThePlayersRecord) {
    TestGame game;
    CollectableItemsManager& items = *CollectableItemsManager::instance();
    items.GetItem("Ash").totalCollectedCount = 3;
    items.GetChalk("Blue").numOwned = 2;
    items.Save();
    KoruPlayerSettings::instance()->ReloadModel();
    EXPECT_EQ(items.GetItem("Ash").totalCollectedCount, 3);
    EXPECT_EQ(items.GetChalk("Blue").numOwned, 2);
    EXPECT_EQ(items.GetItem("Oak").totalCollectedCount, 0);
}

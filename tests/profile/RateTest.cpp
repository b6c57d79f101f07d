/*
 * Checks when the game may ask for a rating. The first test feeds RateSettings with games, stages
 * and wins and answers its dialog; the second moves PoolRateCallerSettings through coins, screens
 * and time. Both use shared instances, so every step builds on the answers before it.
 */
#include "engine/TestGame.h"
#include "profile/PoolRateCallerSettings.h"
#include "profile/RateSettings.h"

#include <gtest/gtest.h>

TEST(RateSettings, AskAfterEnoughPlayAndByTheLastAnswer) {
    const TestGame game;
    RateSettings& rate = *RateSettings::instance();
    // In each rule the first two numbers, games and stages, must both be reached, or else the
    // third, wins, is enough alone. With -1 no stage is needed, so five games do; after a "no",
    // two wins do.
    rate.askFirstTime = {5, -1, 1};
    rate.askAgain = {3, 2, 100};
    rate.askNotLike = {100, 100, 2};
    for (int i = 0; i < 5; i++) {
        EXPECT_FALSE(rate.ShouldShowRate()) << i;
        rate.OnGameStarted();
    }
    EXPECT_TRUE(rate.ShouldShowRate());
    rate.OnRateDialogShown();
    rate.OnUserEnjoying(false);
    rate.OnMultiplayerGameWon();
    EXPECT_FALSE(rate.ShouldShowRate());
    rate.OnMultiplayerGameWon();
    EXPECT_TRUE(rate.ShouldShowRate());
    rate.OnRateDialogShown();
    rate.OnUserEnjoying(true);
    for (int i = 0; i < 3; i++)
        rate.OnGameStarted();
    EXPECT_FALSE(rate.ShouldShowRate()) << "no stage was passed";
    rate.OnStagePassed();
    rate.OnStagePassed();
    EXPECT_TRUE(rate.ShouldShowRate());
    rate.OnUserRated();
    EXPECT_FALSE(rate.ShouldShowRate());
}

TEST(PoolRateCallerSettings, AskBetweenScreensAndEachTimeForMorePlay) {
    TestGame game;
    PoolRateCallerSettings& stars = *PoolRateCallerSettings::instance();
    const auto asks = [&](int coins, const char* from = "Match") {
        return stars.ShouldShow(coins, 1, from, "Career");
    };
    stars.hiddenLayers = {"Match"};
    stars.shownLayers = {"Career"};
    stars.checkIntervals = {{10, 0, 60}, {100, 0, 60}};
    EXPECT_FALSE(asks(1000)) << "as it ships";
    stars.maxAskTimes = 3;
    EXPECT_FALSE(asks(1000, "Store"));
    EXPECT_FALSE(asks(9));
    // A yes counts by itself: the same question straight after it is refused, even before
    // OnDialogShow.
    EXPECT_TRUE(asks(10));
    EXPECT_FALSE(asks(10)) << "twice as much the next time";
    stars.OnDialogShow();
    EXPECT_FALSE(asks(100)) << "just now";
    game.time.Advance(61);
    // The second interval is now in force: 100 coins, and more than a minute gone since the
    // dialog.
    EXPECT_FALSE(asks(99));
    EXPECT_TRUE(asks(100));
    game.time.Advance(1000);
    RateSettings::instance()->OnUserRated();
    EXPECT_FALSE(asks(1000)) << "he has rated in the shop";
    stars.askOnlyIfNotRatedInShop = false;
    EXPECT_TRUE(asks(1000));
    stars.OnUserRated();
    EXPECT_FALSE(asks(10'000));
}

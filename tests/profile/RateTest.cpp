#include "engine/TestGame.h"
#include "profile/RateSettings.h"

#include <gtest/gtest.h>

TEST(RateSettings, AskAfterEnoughPlayAndByTheLastAnswer) {
    const TestGame game;
    RateSettings& rate = *RateSettings::instance();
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

#include "app/PlayedGame.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "table/PoolBall.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

#include <gtest/gtest.h>

namespace {

// Places on the screen.
constexpr Vector2 careerTab{173, 48}, cuesTab{485, 48}, roomsTab{796, 48}, playTab{1107, 48};
constexpr Vector2 playStage{1040, 205}, enterRoom{164, 369}, pause{60, 664};
constexpr Vector2 more{424, 676}, playLevel{640, 64};

TEST(Evening, LeadsANewPlayerThroughAStageAndARoomAndBack) {
    PlayedGame game;
    const auto coins = [] {
        return KoruPlayerSettings::instance()->walletManager->CurrencyCount(CurrencyType::coins);
    };
    const auto tapTo = [&](Vector2 point) {
        game.Tap(point);
        game.Frames(90);
        return NavigationManager::instance()->TopLayer()->name;
    };
    EXPECT_EQ(tapTo(careerTab), "PlayerCareerLayerPoolFromMultiplayer");
    EXPECT_EQ(tapTo(playStage), "Match");
    const auto strikeTwice = [&] {
        for (int strikes = 0; strikes < 2; strikes++) {
            game.WaitForTurn();
            const bool isOwnTurn = game.Match()->GetPlayer(0)->isPlaying;
            const Vector3 before = game.Match()->cueBall->body().currentTransform.position;
            game.Strike(0.8f);
            game.Frames(60);
            const Vector3 after = game.Match()->cueBall->body().currentTransform.position;
            EXPECT_TRUE(!isOwnTurn || Distance(before, after) > 0.01f);
        }
    };
    strikeTwice();
    tapTo(pause);
    game.TapText("LEAVE");
    game.Frames(180);
    if (!game.TapButton("Home")) game.TapText("Yes"); // past his stars, or past a question without any
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "PlayerCareerLayerPoolFromMultiplayer");
    EXPECT_EQ(tapTo(cuesTab), "CueShopScrollingScreen");
    EXPECT_EQ(tapTo(roomsTab), "StartingMultiplayerRoomSelectNewScenePoolVersion");

    KoruPlayerSettings::instance()->walletManager->CollectFreeCoins(); // or a paycheck lies before the rooms
    const int64_t before = coins();
    EXPECT_EQ(tapTo(enterRoom), "MultiplayerLobbyLayer") << "the first room is not too dear for a new player";
    for (int i = 0; i < 3000 && !game.Match(); i++)
        game.Frame();
    ASSERT_TRUE(game.Match()) << "somebody always sits there";
    game.Frames(300);
    EXPECT_EQ(coins(), before - 50);
    strikeTwice();
    tapTo(pause);
    game.TapText("LEAVE");
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "BrisaDialog")
        << "the stake is lost: he is asked";
    BrisaDialog::instance()->OnOk();
    game.Frames(90);
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name,
              "StartingMultiplayerRoomSelectNewScenePoolVersion");
    EXPECT_EQ(coins(), before - 50);
    KoruPlayerSettings::instance()->walletManager->AddCurrency(CurrencyType::coins, 50);
    EXPECT_EQ(tapTo(enterRoom), "SelectCueBeforeMatchScreenSimple") << "from the second match on";
    game.PressBack();
    EXPECT_EQ(tapTo(playTab), "Start");
    EXPECT_FALSE(game.Match());
}

TEST(Evening, ALevelWithMovesIsPlayedFromTheCareerMap) {
    PlayedGame game;
    const auto tapTo = [&](Vector2 point) {
        game.Tap(point);
        game.Frames(90);
        return NavigationManager::instance()->TopLayer()->name;
    };
    tapTo(careerTab);
    tapTo(more);
    EXPECT_TRUE(game.TapButton("Levels"));
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "VariantCareerMainScreen");
    ASSERT_EQ(tapTo(playLevel), "Match");
    for (int strikes = 0; strikes < 2; strikes++) {
        game.WaitForTurn();
        const Vector3 before = game.Match()->cueBall->body().currentTransform.position;
        game.Strike(0.5f);
        game.Frames(60);
        EXPECT_GT(Distance(before, game.Match()->cueBall->body().currentTransform.position), 0.01f);
    }
    tapTo(pause);
    game.TapText("LEAVE");
    ASSERT_EQ(NavigationManager::instance()->TopLayer()->name, "BrisaDialog")
        << "the energy is lost: he is asked";
    BrisaDialog::instance()->OnOk();
    game.Frames(90);
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "VariantCareerMainScreen");
    ASSERT_EQ(tapTo(playLevel), "Match");
    game.WaitForTurn();
    game.Match()->OnContinueFromPoint(ContinueFromPointOption::Win);
    game.Frames(50);
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "Match") << "the last look at the table";
    game.Frames(60 * 4);
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "VariantCareerMainScreen");
}

} // namespace

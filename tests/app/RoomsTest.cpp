#include "ai/PoolAIPlayers.h"
#include "app/PlayedGame.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/menus/ButtonDeveloper.h"
#include "screens/menus/MenuHeader.h"
#include "screens/online/RoomSelectButton.h"
#include "screens/online/UnlockRoomsScreen.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/SpriteButton.h"

#include <algorithm>

namespace {

class Rooms : public testing::Test {
protected:
    PlayedGame game;

    static void SetLevel(double rank) {
        KoruPlayerSettings::instance()->model.Change([=](auto& player) { player.rankLevelDouble = rank; });
    }
    const MultiplayerRoomSelect& Open() {
        game.Tap({485, 48}); // the cues, so that the rooms come anew
        game.Frames(20);
        game.Tap({796, 48});
        game.Frames(60);
        return *NavigationManager::instance()->TopLayer()->Get<MultiplayerRoomSelect>();
    }
    static RoomSelectButton* Card(const MultiplayerRoomSelect& screen, const std::string& name) {
        for (const auto& object : screen.rooms.UsedObjects())
            if (auto* card = object->Get<RoomSelectButton>(); card->roomNameLabel->Text() == name)
                return card;
        return nullptr;
    }
};

TEST_F(Rooms, OpenAtTheLevelThatTheirCardsName) {
    for (const RoomInfo& room : MultiplayerRooms::instance()->rooms) {
        if (room.lockCondition.lockType != LockCondition::LockConditionType::Level) continue;
        SetLevel(room.lockCondition.levelToUnlock - 0.5);
        const RoomSelectButton* card = Card(Open(), room.roomName);
        ASSERT_TRUE(card && UITools::IsActiveSelf(card->lockContainer)) << room.roomName;
        const std::string wanted = card->lockDescriptionLabel->Text();
        SetLevel(room.lockCondition.levelToUnlock);
        card = Card(Open(), room.roomName);
        EXPECT_FALSE(room.isLocked());
        EXPECT_EQ(wanted, game.GetScene().Find<MenuHeader>()->level->Text() + " to unlock this room!");
    }
}

TEST_F(Rooms, ShowWhoHasMoneyAndPracticeTheDearestThatSuits) {
    const auto offered = [&] {
        std::string names;
        for (const auto& object : Open().rooms.UsedObjects())
            if (const auto* card = object->Get<RoomSelectButton>(); card->enterButton->look == "button-main")
                names += card->roomNameLabel->Text();
        return names;
    };
    SetLevel(30);
    for (const RoomInfo& room : MultiplayerRooms::instance()->rooms)
        room.SetSeenUnlocked(true);
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 1100);
    EXPECT_EQ(offered(), "Corner Club") << "nobody begins at a dear table";
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.multiplayerWins = 4; });
    EXPECT_EQ(offered(), "Velvet Room");
    EXPECT_FALSE(Card(Open(), "Back Room")) << "practice has no card";
}

TEST_F(Rooms, CardsSayAndLeadWhereTheirAuthorWants) {
    RoomInfo& room = MultiplayerRooms::instance()->rooms.front();
    room.stars = 1.5f;
    room.isOffline = true;
    RoomSelectButton* card = Card(Open(), room.roomName);
    const auto filled = [&](size_t i) { return card->stars[i]->Get<UISprite>()->FillAmount(); };
    EXPECT_TRUE(filled(0) == 1 && filled(1) == 0.5f && !card->stars[2]->Owner().IsActiveSelf());
    card->screenNameForOfflineRoom = "Start";
    card->OnClick();
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "Start");
    card = Card(Open(), room.roomName);
    card->isGoingToCareer = true;
    card->OnClick();
    EXPECT_TRUE(NavigationManager::instance()->ContainsLayer<PoolPlayerCareerLayer>());
}

TEST_F(Rooms, PracticeAsksForNeitherCueNorCoins) {
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 0);
    NavigationManager::OpenModal<ButtonDeveloper>();
    game.Frames(30);
    game.TapText("All rooms");
    ASSERT_EQ(NavigationManager::instance()->TopLayer()->name, "UnlockRoomsScreen");
    const auto& options =
        NavigationManager::instance()->GetObject<UnlockRoomsScreen>()->optionPool.UsedObjects();
    EXPECT_EQ(options.size(), MultiplayerRooms::instance()->rooms.size());
    options.back()->Get<UnlockRoomOption>()->ClickEvent();
    game.Frames(30);
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "MultiplayerTrainingSelectLayer");
    game.TapText("Find a match");
    EXPECT_EQ(NavigationManager::instance()->TopLayer()->name, "MultiplayerLobbyLayer");
}

TEST_F(Rooms, DevelopersChooseWhoSitsDown) {
    NavigationManager::OpenModal<ButtonDeveloper>();
    game.Frames(30);
    game.TapText("All rooms");
    const auto& options =
        NavigationManager::instance()->GetObject<UnlockRoomsScreen>()->optionPool.UsedObjects();
    options.front()->Get<UnlockRoomOption>()->ChooseOpponent();
    game.Frames(30);
    game.TapText("Hanna");
    for (int i = 0; i < 600 && !game.Match(); i++)
        game.Frame();
    ASSERT_TRUE(game.Match());
    const PoolGameParams& params = *game.Match()->starter->gameParams;
    EXPECT_EQ(PoolAIPlayers::instance()->GetCareerPoolAIPlayer(params.careerPoolPlayerAINameId)->playerName,
              "Hanna");
}

TEST_F(Rooms, DevelopersMeasurePeopleOnAnyTable) {
    for (const char* table : {"Snooker", "Pool"}) {
        NavigationManager::OpenModal<ButtonDeveloper>();
        game.Frames(30);
        game.TapText("Measure people");
        game.TapText(table);
        game.TapText("Play");
        ASSERT_TRUE(game.Match());
        EXPECT_EQ(game.Match()->starter->selectedTableConfig->name, table);
        game.WaitForTurn();
        game.Match()->OnLeaveButtonPressed();
        game.Frames(30);
        while (NavigationManager::instance()->HistorySize() > 1)
            NavigationManager::instance()->Pop();
        game.Frames(30);
    }
}

} // namespace

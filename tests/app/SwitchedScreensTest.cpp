#include "app/PlayedGame.h"
#include "career/PlayerCareerStages.h"
#include "display/balls/BallRampUI.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/widgets/InterfaceRoot.h"
#include "foundation/switches/KoruAB.h"
#include "screens/boxes/LootBoxList.h"
#include "screens/career/CareerDetailsScreen.h"
#include "screens/career/LevelDialog.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/menus/BottomTabController.h"
#include "screens/online/OnlineEventsListScreen.h"
#include "screens/online/RoomSelectButton.h"
#include "table/PoolBall.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

// Experiments that change what a screen shows, or which one opens.

namespace {

class SwitchedScreens : public testing::Test {
protected:
    PlayedGame game;

    static void Turn(const KoruOptimize::NamedProperty& property) {
        KoruOptimize::ExperimentsDefinition switches;
        switches.defaultProperties.properties = {property};
        KoruAB::instance()->optimize.Init(switches);
    }
    static NavigationManager& Screens() { return *NavigationManager::instance(); }
    // One that only an experiment names.
    template<class Make> SceneObject& AddScreen(const char* name, Make make) {
        SceneObject& screen = make();
        screen.name = name;
        screen.SetActive(false);
        Screens().objects.emplace_back().sceneObject = &screen;
        return screen;
    }
};

TEST_F(SwitchedScreens, AnotherScreenHasTheRooms) {
    AddScreen("Other rooms", [&]() -> SceneObject& {
        SceneObject& screen = game.GetScene().Make("Rooms");
        screen.SetActive(false);
        screen.Add<MultiplayerRoomSelect>();
        return screen;
    });
    auto& bar = *game.GetScene().Find<BottomTabController>();
    const auto opens = [&] {
        bar.Owner().SetActive(false);
        bar.Owner().SetActive(true);
        return std::ranges::find(bar.tabs, TabDescriptor::Type::Multiplayer, &TabDescriptor::type)
            ->openScreen;
    };
    EXPECT_NE(opens(), "Other rooms");
    Turn({.name = "multiplayerRoomsScreen", .strVal = "Other rooms"});
    EXPECT_EQ(opens(), "Other rooms");
}

TEST_F(SwitchedScreens, AStageHasAScreenOfItsOwn) {
    AddScreen("Own details", [&]() -> SceneObject& {
        return Copy(*SceneTemplates::Find("screens/career/StageDetails"), &Screens().uiRoot->Owner());
    });
    PoolPlayerCareerLayer::GoToCareer();
    game.Frames(30);
    auto& map = *Screens().GetObjectFromStack<PoolPlayerCareerLayer>();
    const auto& stage = PlayerCareerStages::instance()->stages.front();
    map.OnStagePressed(stage);
    EXPECT_EQ(Screens().TopLayer(), &map.Owner());
    Turn({.name = "CareerDetailsName", .strVal = "Own details"});
    map.OnStagePressed(stage);
    ASSERT_EQ(Screens().TopLayer()->name, "Own details");
    EXPECT_EQ(Screens().TopLayer()->Get<CareerDetailsScreen>()->Stage(), stage);
}

TEST_F(SwitchedScreens, ShowWhatTheExperimentWants) {
    const auto hasElite = [] {
        LevelDialog::Show(PlayerCareerStages::instance()->stages.front());
        const bool has = Screens().GetObject<LevelDialog>()->eliteModeButton->IsActiveSelf();
        Screens().Pop();
        return has;
    };
    EXPECT_TRUE(hasElite());
    Turn({.name = "Elite_Enabled", .boolVal = false});
    EXPECT_FALSE(hasElite());
    Turn({.name = "Stars_For_Elite", .intVal = 1});
    LevelDialog::Show(PlayerCareerStages::instance()->stages.front());
    Screens().GetObject<LevelDialog>()->OnElitePlay();
    EXPECT_EQ(BrisaDialog::instance()->textLabel->Text(), "Pass stage to unlock elite mode.");
    Screens().Pop();
    Screens().Pop();

    const auto hasStagesOfOthers = [] {
        NavigationManager::Open<OnlineEventsListScreen>();
        const bool has = Screens().GetObject<OnlineEventsListScreen>()->communityStagesButton->IsActiveSelf();
        Screens().Pop();
        return has;
    };
    EXPECT_TRUE(hasStagesOfOthers());
    Turn({.name = "User_Challenges_Enabled", .boolVal = false});
    EXPECT_FALSE(hasStagesOfOthers());

    const auto& boxes = *Screens().GetObject<PurchasableChestContainer>();
    const auto* usual = &boxes.GetChests();
    Turn({.name = "chest_set", .strVal = boxes.chestSets.front().name});
    EXPECT_NE(&boxes.GetChests(), usual);
}

TEST_F(SwitchedScreens, PottedBallsRollIntoARamp) {
    Turn({.name = "useBallRampUI", .boolVal = true});
    game.Tap({1080, 180});
    game.Frames(200);
    PoolMatch& match = *game.Match();
    const BallRampUI& ramp = *game.GetScene().Find<BallRampUI>();
    EXPECT_TRUE(ramp.RollingBalls().empty());
    match.balls.back()->MoveOutOfGame(match, false);
    match.OnShotComplete(true); // his time is up
    game.Frames(400);
    ASSERT_EQ(ramp.RollingBalls().size(), 1);
    EXPECT_EQ(ramp.RollingBalls()[0]->ballUI.ball()->myType, match.balls.back()->myType);
}

} // namespace

// Stages of the player's own: the table as he lays it, and the list of them.

#include "display/PoolGameScreen.h"
#include "editor/UserChallenge.h"
#include "editor/UserCreatedChallenges.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Camera.h"
#include "modes/sandbox/DifficultyRecordingDefinitions.h"
#include "multiplayer/MultiplayerRooms.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "screens/editor/ChallengeRoomsView.h"
#include "screens/editor/LevelEditorScreen.h"
#include "screens/editor/MyStagesScreen.h"
#include "screens/editor/StageNameDialog.h"
#include "screens/editor/StagesEditorScreen.h"
#include "screens/menus/ButtonDeveloper.h"
#include "screens/menus/SandboxConfigurationScreen.h"
#include "screens/online/SelectOpponentBeforeMatchScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

std::shared_ptr<UserChallenge> LaidStage(int balls, size_t room = 0) {
    const auto& rooms = ChallengeRoomsDB::instance()->rooms;
    auto stage = UserCreatedChallenges::instance()->AddNew(rooms[room]);
    for (int i = 0; i < balls; i++) {
        const PoolBallType type = rooms[room].BallsForRule()[static_cast<size_t>(i) + 1];
        const float x = static_cast<float>(i);
        stage->AddBall(type, {-0.3f + 0.27f * x, 0, 0.4f - 0.5f * x + 0.13f * x * x});
    }
    return stage;
}

const RegisteredPicture editor("editor", [](Scene&) {
    Scenes::Load("Main");
    LevelEditorScreen::Open(LaidStage(6));
});
const RegisteredPicture laidSnooker("editor-snooker", [](Scene&) {
    Scenes::Load("Main");
    LevelEditorScreen::Open(LaidStage(7, 2));
    NavigationManager::instance()->GetObject<LevelEditorScreen>()->ToggleEditGrid();
});
const RegisteredPicture things("editor-things", [](Scene&) {
    Scenes::Load("Main");
    auto stage = LaidStage(6);
    stage->AddProp("post", {0.1f, 0, -0.3f});
    stage->AddProp("plank", {0.6f, 0, 0});
    stage->AddProp("plankAcross", {-0.9f, 0, 0.2f});
    LevelEditorScreen::Open(stage);
    NavigationManager::instance()->GetObject<LevelEditorScreen>()->ChangeTray();
});
const RegisteredPicture triedThings("editor-try-things", [](Scene&) {
    Scenes::Load("Main");
    auto stage = LaidStage(6);
    stage->AddProp("post", {-0.1f, 0, 0.1f});
    stage->AddProp("plank", {0.4f, 0, -0.1f});
    PoolGameScreen::Open(stage->GetGameParamsForValidate());
});
const RegisteredPicture laidOn("editor-rooms", [](Scene&) {
    Scenes::Load("Main");
    LaidStage(6);
    ChallengeRoomsView::Open();
});
const RegisteredPicture published("editor-publish", [](Scene&) {
    Scenes::Load("Main");
    auto stage = LaidStage(3);
    LevelEditorScreen::Open(stage);
    StageNameDialog::Publish(stage);
});
const RegisteredPicture hand("editor-hand", [](Scene&) {
    Scenes::Load("Main");
    LevelEditorScreen::Open(LaidStage(5));
    auto* screen = NavigationManager::instance()->GetObject<LevelEditorScreen>();
    BallSource nine;
    nine.type = PoolBallType::PoolBall9;
    screen->TakeBall(nine);
    Pointer::Touch& finger = *Pointer::Find(Pointer::Current().id);
    finger.position = {700, 400};
    finger.totalDelta = {0, 100};
    finger.hasLeft = true;
    screen->MoveBall();
});
const RegisteredPicture tried("editor-try", [](Scene&) {
    Scenes::Load("Main");
    PoolGameScreen::Open(LaidStage(6)->GetGameParamsForValidate());
});
const RegisteredPicture begun("editor-begin", [](Scene&) {
    Scenes::Load("Main");
    LevelEditorScreen::Open(LaidStage(0));
});
const RegisteredPicture all("all-stages", [](Scene&) {
    Scenes::Load("Main");
    LaidStage(3);
    LaidStage(6, 2);
    NavigationManager::Open<StagesEditorScreen>();
});
const RegisteredPicture opponents("choose-opponent", [](Scene&) {
    Scenes::Load("Main");
    SelectOpponentBeforeMatchScreen::Show(MultiplayerRooms::instance()->rooms.front());
});
const RegisteredPicture sandbox("sandbox", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::Open<SandboxConfigurationScreen>();
});

// All places from which people are asked to pot the pink ball, or balls.
Routine LayMeasuredPots() {
    co_await Seconds{0.5f};
    ButtonDeveloper::PlaySandboxOn(0);
    co_await Seconds{2};
    PoolMatch& match = *NavigationManager::instance()->GetScene().Find<PoolMatch>();
    for (const Ref<PoolPlayerBase>& player : match.players)
        player->Owner().SetActive(false); // they would turn the view back
    const auto& layout = DifficultyRecordingDefinitions::instance()->definitions.back();
    for (const auto& shot : layout.GetAndShufflePocketDescriptions(1, *match.starter->selectedTableConfig))
        if (shot.repetition == 0) {
            MatchBalls::Add(match, PoolBallType::CueBall, shot.cueBallPosition);
            MatchBalls::Add(match, PoolBallType::PinkBall, shot.objectBallPosition);
        }
    match.ui->SetPerspectiveCamera({0, 11, -0.6f});
    match.ui->perspectiveCamera->GetTransform().LookAt({0, 7.9f, 0});
}
const RegisteredPicture measured("measured-pots", [](Scene&) {
    Scenes::Load("Main");
    secondsToMoment = 4;
    RoutineHandle handle;
    Routines::Current().Start(handle, LayMeasuredPots(), nullptr);
});
const RegisteredPicture list("my-stages", [](Scene&) {
    Scenes::Load("Main");
    LaidStage(3);
    LaidStage(6, 2);
    LaidStage(2, 1);
    LaidStage(0);
    MyStagesScreen::Open();
});

} // namespace

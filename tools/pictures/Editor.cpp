// Stages of the player's own: the table as he lays it, and the list of them.

#include "editor/UserChallenge.h"
#include "editor/UserCreatedChallenges.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "play/PoolGameParams.h"
#include "screens/editor/LevelEditorScreen.h"
#include "screens/editor/MyStagesScreen.h"
#include "screens/match/PoolGameScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

std::shared_ptr<UserChallenge> LaidStage(int balls) {
    auto stage = UserCreatedChallenges::instance()->AddNew();
    for (int i = 0; i < balls; i++) {
        const auto type = static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + i);
        const float x = static_cast<float>(i);
        stage->LayBall(type, {-0.3f + 0.27f * x, 0, 0.4f - 0.5f * x + 0.13f * x * x});
    }
    return stage;
}

const RegisteredPicture editor("editor", [](Scene&) {
    Scenes::Load("Main");
    LevelEditorScreen::Open(LaidStage(6));
});
const RegisteredPicture hand("editor-hand", [](Scene&) {
    Scenes::Load("Main");
    LevelEditorScreen::Open(LaidStage(5));
    auto* screen = NavigationManager::instance()->GetObject<LevelEditorScreen>();
    Pointer::Current().position = {700, 400};
    screen->TakeBall(PoolBallType::PoolBall9);
    screen->MoveBall();
});
const RegisteredPicture tried("editor-try", [](Scene&) {
    Scenes::Load("Main");
    PoolGameScreen::Open(LaidStage(6)->GetGameParamsForValidate());
});
const RegisteredPicture list("my-stages", [](Scene&) {
    Scenes::Load("Main");
    for (const int balls : {3, 6, 2, 0})
        LaidStage(balls);
    MyStagesScreen::Open();
});

} // namespace

// Stages of the career in play.

#include "career/PlayerCareerStages.h"
#include "career/VariableCareerConfig.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "screens/match/PoolGameScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

template<class Stage> Routine PlayStage(Stage& stage) {
    co_await Seconds{0.3f};
    NavigationManager::instance()->GetObject<PoolGameScreen>()->Show(stage.GetPoolGameParams());
}

template<class Stage> void Show(Stage& stage) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayStage(stage), nullptr);
}

void ShowStage(size_t index) { Show(*PlayerCareerStages::instance()->stages[index]); }

const RegisteredPicture solo("stage", [](Scene&) { ShowStage(4); });
const RegisteredPicture snooker("stage-snooker", [](Scene&) { ShowStage(12); });
const RegisteredPicture duel("stage-duel", [](Scene&) { ShowStage(13); });
const RegisteredPicture level("level", [](Scene&) { Show(*VariableCareerConfig::instance()->stages[19]); });

} // namespace

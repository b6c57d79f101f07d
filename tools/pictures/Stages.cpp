// Stages of the career in play.

#include "career/PlayerCareerStages.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "screens/match/PoolGameScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

Routine PlayStage(size_t index) {
    co_await Seconds{0.3f};
    NavigationManager::instance()->GetObject<PoolGameScreen>()->Show(
        PlayerCareerStages::instance()->stages[index]->GetPoolGameParams());
}

void ShowStage(size_t index) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayStage(index), nullptr);
}

const RegisteredPicture solo("stage", [](Scene&) { ShowStage(4); });
const RegisteredPicture snooker("stage-snooker", [](Scene&) { ShowStage(12); });
const RegisteredPicture duel("stage-duel", [](Scene&) { ShowStage(13); });

} // namespace

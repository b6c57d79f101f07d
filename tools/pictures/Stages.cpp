// Stages of the career in play.

#include "career/PlayerCareerStages.h"
#include "career/VariableCareerConfig.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/CentreGameMessage.h"
#include "play/display/UIScoreLabelsControl.h"
#include "screens/match/PoolGameScreen.h"
#include "table/MenuSceneController.h"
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
const RegisteredPicture clock("stage-clock", [](Scene&) { ShowStage(26); });
// The trainer shows how.
Routine ShowHow() {
    co_await Seconds{0.3f};
    const auto params = PlayerCareerStages::instance()->stages[5]->GetPoolGameParams();
    params->showRecordedStrikes = true;
    PoolGameScreen::Open(params);
}
const RegisteredPicture intro("stage-intro", [](Scene&) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, ShowHow(), nullptr);
});
// After a few pots.
Routine PlayOn() {
    co_await Seconds{1.5f};
    PoolMatchUI& ui = *MenuSceneController::instance()->starter->ui;
    ui.scoreLabelsControl->Show("+1", {0, 0, 0.6f}, MatchDisplay::UIScoreLabelsControl::StageScore, {});
    ui.centreMessage->Show("[FFFF00]x3[-]", "[ffff00]2[-] Pots to (Star)(Star)", 100);
}
const RegisteredPicture pots("stage-pots", [](Scene&) {
    ShowStage(4);
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayOn(), nullptr);
});
const RegisteredPicture duel("stage-duel", [](Scene&) { ShowStage(13); });
const RegisteredPicture level("level", [](Scene&) { Show(*VariableCareerConfig::instance()->stages[19]); });

} // namespace

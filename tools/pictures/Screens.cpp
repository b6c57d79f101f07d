// The game's own screens as players meet them, through the program's one scene.

#include "engine/core/Application.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/StartTurnParams.h"
#include "screens/menus/StartScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

Routine PlayFirstGame(int game) {
    co_await Seconds{0.3f};
    auto& start = *NavigationManager::instance()->GetObject<StartScreen>();
    start.ChooseGame(game);
    start.Play();
}

void ShowMatch(int game) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayFirstGame(game), nullptr);
}

Routine CallPocket() {
    co_await PlayFirstGame(0);
    co_await Seconds{2};
    PoolMatch& match = *Application::Current().scene.Find<PoolMatch>();
    StartTurnParams turn;
    turn.player = match.GetPlayer(0);
    turn.isNominationOfPocketNeeded = true;
    match.StartTurn(turn);
}

const RegisteredPicture pockets("match-called-pocket", [](Scene&) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, CallPocket(), nullptr);
});
const RegisteredPicture start("start", [](Scene&) { Scenes::Load("Main"); });
const RegisteredPicture startSnooker("start-snooker", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::instance()->GetObject<StartScreen>()->ChooseGame(2);
});
const RegisteredPicture eightBall("match-eight-ball", [](Scene&) { ShowMatch(0); });
const RegisteredPicture nineBall("match-nine-ball", [](Scene&) { ShowMatch(1); });
const RegisteredPicture snooker("match-snooker", [](Scene&) { ShowMatch(2); });

} // namespace

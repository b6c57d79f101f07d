// The game's own screens as players meet them, through the program's one scene.

#include "engine/data/SceneTemplate.h"
#include "pictures/MatchMoment.h"
#include "pictures/Pictures.h"
#include "screens/menus/StartScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

const RegisteredPicture start("start", [](Scene&) { Scenes::Load("Main"); });
const RegisteredPicture startSnooker("start-snooker", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::instance()->GetObject<StartScreen>()->ChooseGame(2);
});
const RegisteredPicture settings("settings", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::instance()->GetObject<StartScreen>()->ShowSettings();
});
const RegisteredPicture eightBall("match-eight-ball", [](Scene&) { ShowMatch(0); });
const RegisteredPicture nineBall("match-nine-ball", [](Scene&) { ShowMatch(1); });
const RegisteredPicture snookerMatch("match-snooker", [](Scene&) { ShowMatch(2); });

} // namespace

// The game's own screens as players meet them, through the program's one scene.

#include "engine/data/SceneTemplate.h"
#include "foundation/core/GameConstants.h"
#include "pictures/MatchMoment.h"
#include "pictures/Pictures.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/menus/NameAndCountrySelectController.h"
#include "screens/menus/RateLayerContoller.h"
#include "screens/menus/StartScreen.h"
#include "social/cloud/SnapshotSyncManager.h"
#include "social/cloud/StartupPanelController.h"
#include "ui/navigation/NavigationManager.h"

namespace {

const RegisteredPicture start("start", [](Scene&) { Scenes::Load("Main"); });
const RegisteredPicture startSnooker("start-snooker", [](Scene&) {
    Scenes::Load("Main");
    // The start screen is looked up after the load, because it belongs to the scene that Load
    // brings in.
    NavigationManager::instance()->GetObject<StartScreen>()->ChooseGame(2);
});
const RegisteredPicture settings("settings", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::instance()->GetObject<StartScreen>()->ShowSettings();
});
const RegisteredPicture country("country", [](Scene&) {
    Scenes::Load("Main");
    // The flag is picked before the dialog opens, so that the dialog finds a chosen country in the
    // settings instead of whatever was stored there.
    KoruPlayerSettings::instance()->PickFlag(static_cast<int>(GameConstants::Flags::Portugal));
    NameAndCountrySelectController::Open({});
});
const RegisteredPicture rate("rate", [](Scene&) {
    Scenes::Load("Main");
    // The layer is already part of the loaded scene; pushing the object that owns it is what
    // brings it to the front.
    NavigationManager::instance()->PushModal(&NavigationManager::instance()->GetObject<RateLayerContoller>()->Owner());
});
const RegisteredPicture startup("cloud-offline", [](Scene&) {
    Scenes::Load("Main");
    auto& panel = *StartupPanelController::instance();
    // The message is chosen before the panel is pushed, so it comes up with the right text already
    // on it.
    panel.DisplayCantReachServer();
    NavigationManager::instance()->PushModal(&panel.Owner());
});
const RegisteredPicture conflict("cloud-conflict", [](Scene&) {
    Scenes::Load("Main");
    // Static, because the conflict made below is built on *sync and the dialog stays up long after
    // this function has returned.
    static PerGame<KoruSnapshotCloudSync> sync;
    // The other side of the conflict is a freshly made record with nothing filled in, so the
    // dialog compares the player's own data with default values.
    const auto theirs = std::make_shared<ProtoModels::CloudSyncData>();
    NavigationManager::instance()->GetObject<ConflictDialog>()->Show(
        std::make_shared<KoruSnapshotCloudSync::CloudSyncConflict>(*sync, theirs), {});
});
// The number passed to ShowMatch picks the game: 0 for eight-ball, 1 for nine-ball and 2 for
// snooker.
const RegisteredPicture eightBall("match-eight-ball", [](Scene&) { ShowMatch(0); });
const RegisteredPicture nineBall("match-nine-ball", [](Scene&) { ShowMatch(1); });
const RegisteredPicture snookerMatch("match-snooker", [](Scene&) { ShowMatch(2); });

} // namespace

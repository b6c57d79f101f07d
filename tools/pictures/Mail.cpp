// The mail, as a server would send it.

#include "backend/Backend.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "screens/menus/AppMessagesDialog.h"
#include "ui/navigation/NavigationManager.h"

namespace {

// They need `build/bin/test_backend` beside them and its address in POOL_SERVER.
const RegisteredPicture mail("mail", [](Scene&) {
    ConnectBackend();
    Scenes::Load("Main");
    AppMessagesDialog::Open();
});
const RegisteredPicture letterBeforeRooms("rooms-mail", [](Scene&) {
    ConnectBackend();
    Scenes::Load("Main");
    NavigationManager& screens = *NavigationManager::instance();
    screens.Push(screens.GetObject("StartingMultiplayerRoomSelectNewScenePoolVersion"), true);
});

} // namespace

// Screens that lie behind a switch or behind the developers' page.

#include "engine/data/SceneTemplate.h"
#include "foundation/localisation/KoruLocalise.h"
#include "multiplayer/MultiplayerRooms.h"
#include "pictures/Pictures.h"
#include "screens/menus/ButtonDeveloper.h"
#include "screens/menus/LanguageSelectScreen.h"
#include "screens/menus/QuillonRateDialog.h"
#include "screens/online/MultiplayerTrainingSelectLayer.h"
#include "screens/online/SelectCardsBeforeMatchScreen.h"
#include "screens/online/UnlockRoomsScreen.h"
#include "screens/talk/PoolIntroLayer.h"
#include "ui/navigation/NavigationManager.h"

namespace {

// ShowPicture loads no scene for a registered picture. So each of these loads the main one itself,
// and does so before it asks for any screen.
const RegisteredPicture beforeMatch("before-match", [](Scene&) {
    Scenes::Load("Main");
    // Takes the first room, so the list must not be empty.
    SelectCardsBeforeMatchScreen::Show(MultiplayerRooms::instance()->rooms.front());
});
const RegisteredPicture practiceRoom("practice-room", [](Scene&) {
    Scenes::Load("Main");
    // The room is dereferenced unchecked: one of the training type has to be among the rooms.
    MultiplayerTrainingSelectLayer::Show(
        *MultiplayerRooms::instance()->FindRoomByType(MultiplayerRoomType::Training));
});
const RegisteredPicture allRooms("all-rooms", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::Open<UnlockRoomsScreen>();
});
const RegisteredPicture developer("developer", [](Scene&) {
    Scenes::Load("Main");
    // Opened as a modal, unlike the screens here that go through Open.
    NavigationManager::OpenModal<ButtonDeveloper>();
});
const RegisteredPicture language("language", [](Scene&) {
    Scenes::Load("Main");
    // Switched on before the screen opens, so that it is built with the translations showing.
    KoruLocalise::ShowTranslations(true);
    NavigationManager::Open<LanguageSelectScreen>();
});
const RegisteredPicture stars("stars", [](Scene&) {
    Scenes::Load("Main");
    QuillonRateDialog::Show();
});
const RegisteredPicture firstTable("first-table", [](Scene&) {
    Scenes::Load("Main");
    NavigationManager::Open<PoolIntroLayer>();
});

} // namespace

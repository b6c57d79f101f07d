// Where players meet.

#include "engine/data/SceneTemplate.h"
#include "multiplayer/MultiplayerRooms.h"
#include "pictures/Pictures.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/online/ChatPacksDisplay.h"
#include "screens/online/MultiplayerLayer.h"
#include "screens/online/PoolMultiplayerLobbyLayer.h"
#include "screens/online/RoomSelectButton.h"
#include "ui/navigation/NavigationManager.h"

namespace {

// Shared by the pictures here. The scene is loaded first, and the player is changed before a
// screen opens, so that screens read the new values from the start.
void LoadRichPlayer() {
    Scenes::Load("Main");
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 12'480);
    // A level with a fraction, 6.6, shows progress part of the way through a level.
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.rankLevelDouble = 6.6; });
}

const RegisteredPicture rooms("rooms", [](Scene&) {
    LoadRichPlayer();
    NavigationManager& screens = *NavigationManager::instance();
    // Clears the layers first, so that the choice of rooms is the only one left on the stack.
    screens.ClearAllLayers(false);
    screens.Push(screens.GetObject<MultiplayerRoomSelect>(), true);
});
const RegisteredPicture search("search", [](Scene&) {
    LoadRichPlayer();
    // The record belongs to the first room, the same one FindMatch is given below. If one changes,
    // the other must too, or these winnings would not be those of the room shown.
    KoruPlayerSettings::instance()->model.Change(
        MultiplayerRooms::instance()->rooms.front().roomDataBackend(), [](auto& record) {
            record.totalCashWon = 12'450;
            record.wonGames = 131;
        });
    NavigationManager::instance()->GetObject<PoolMultiplayerLobbyLayer>()->FindMatch(
        MultiplayerRooms::instance()->rooms.front());
});
const RegisteredPicture friendMatch("friend-match", [](Scene&) {
    LoadRichPlayer();
    MultiplayerLayer::Open();
});
const RegisteredPicture chatPacks("chat-packs", [](Scene&) {
    LoadRichPlayer();
    ChatPacksDisplay::Open();
});

} // namespace

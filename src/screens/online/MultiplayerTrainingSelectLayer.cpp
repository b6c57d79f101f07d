/*
 * A screen for one room, from which the player starts a random match. Show notes the room and
 * pushes the screen, OnEnabled displays the table and the name, and OnRandomMatch passes the same
 * room to RoomDoor. The room is held by a plain pointer and belongs to the caller, so it must
 * outlive its use here.
 */
#include "screens/online/MultiplayerTrainingSelectLayer.h"

#include "engine/core/Operations.h"
#include "multiplayer/MultiplayerRooms.h"
#include "screens/online/PoolMultiplayerLobbyLayer.h"
#include "screens/online/RoomDoor.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(MultiplayerTrainingSelectLayer)

void MultiplayerTrainingSelectLayer::Show(RoomInfo& room) {
    auto* screen = NavigationManager::instance()->GetObject<MultiplayerTrainingSelectLayer>();
    if (!screen) return;
    // Set before Push, because OnEnabled reads it to fill the screen.
    screen->roomInfo = &room;
    NavigationManager::instance()->Push(screen, true);
}

void MultiplayerTrainingSelectLayer::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("OnRandomMatch", &MultiplayerTrainingSelectLayer::OnRandomMatch);
}

void MultiplayerTrainingSelectLayer::OnEnabled() {
    HeaderTypeController::Show(HeaderTypeController::HeaderType::None);
    // Enabled without a room, the screen still hides the header but leaves table and name as they
    // are.
    if (!roomInfo) return;
    PoolMultiplayerLobbyLayer::ShowTable(*roomInfo);
    Loc::ChangeText(roomNameLabel, roomInfo->L10NRoomName());
}

void MultiplayerTrainingSelectLayer::OnRandomMatch() {
    if (roomInfo) RoomDoor::FindMatch(*roomInfo);
}

#include "screens/online/UnlockRoomsScreen.h"

#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "multiplayer/MultiplayerRooms.h"
#include "screens/online/RoomDoor.h"
#include "screens/online/SelectOpponentBeforeMatchScreen.h"
#include "ui/tools/UITools.h"

DESCRIBED(UnlockRoomOption)
DESCRIBED(UnlockRoomsScreen)

void UnlockRoomOption::ListOperations(OperationList& list) {
    list.Add("ClickEvent", &UnlockRoomOption::ClickEvent);
    list.Add("ChooseOpponent", &UnlockRoomOption::ChooseOpponent);
}

void UnlockRoomOption::Init(RoomInfo& newRoom, const std::string& newSuffix) {
    room = &newRoom;
    suffix = newSuffix;
    UITools::ChangeText(roomNameLabel, room->roomName + " " + suffix);
    UITools::SetActive(locked, room->isLocked());
}

void UnlockRoomOption::ClickEvent() {
    if (!room) return;
    if (!room->isLocked()) return RoomDoor::Enter(*room);
    room->SetSeenUnlocked(true);
    Init(*room, suffix);
}

void UnlockRoomOption::ChooseOpponent() {
    if (room) SelectOpponentBeforeMatchScreen::Show(*room);
}

void UnlockRoomsScreen::Init() { InitRooms(MultiplayerRooms::instance()->rooms, "(Offline)"); }

void UnlockRoomsScreen::InitRooms(std::vector<RoomInfo>& rooms, const std::string& suffix) {
    optionPool.ClearPool(true);
    for (RoomInfo& room : rooms)
        if (auto* option = optionPool.NextElement<UnlockRoomOption>()) option->Init(room, suffix);
    optionPool.RepositionTable(true);
    if (optionPool.usedCount() > 0)
        Start(UITools::DoAlignToTopOnScroll(optionPool.UsedObjects().front()->Get<Widget>(), scrollView, -8,
                                            4));
}

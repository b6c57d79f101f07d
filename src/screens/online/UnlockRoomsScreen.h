#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <string>
#include <vector>

class Label;
class ScrollView;
struct RoomInfo;

// A room in the developers' list: a touch opens a closed one, the next leads into it. Beside it stands the
// choice of an opponent.
class UnlockRoomOption : public Component {
public:
    Ref<Label> roomNameLabel;
    Ref<SceneObject> locked;
    FIELDS(UnlockRoomOption, Component, roomNameLabel, locked)

    void Init(RoomInfo& room, const std::string& suffix);
    void ListOperations(OperationList& list) override;
    void ClickEvent();
    void ChooseOpponent();

private:
    RoomInfo* room = nullptr;
    std::string suffix;
};

// All rooms that there are, with those that the lobby does not show.
class UnlockRoomsScreen : public UILayer {
public:
    UIElementPool optionPool;
    Ref<ScrollView> scrollView;
    FIELDS(UnlockRoomsScreen, UILayer, optionPool, scrollView)

    void Init();
    void InitRooms(std::vector<RoomInfo>& rooms, const std::string& suffix);

private:
    void OnEnabled() override { Init(); }
};

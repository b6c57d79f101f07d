#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"
#include "screens/online/RoomDoor.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <vector>

class Label;
class L10NString;
class MultiplayerRooms;
class ScrollView;
class ServerRequest;
class SpriteButton;
class UIRemoteImage;
class UISprite;
class UIStyledItem;
class Widget;
struct RoomInfo;

// The card of a room: its table, what it costs and pays, and the way in.
class RoomSelectButton : public Component {
public:
    Ref<UISprite> bckImage;
    Ref<Label> roomNameLabel, influenceLabel, winLabel, enterLabel, feeLabel, lockDescriptionLabel;
    std::vector<Ref<UIStyledItem>> stars;
    Ref<SceneObject> lockContainer;
    Ref<UISprite> progressSprite; // the way to its opening
    Ref<SpriteButton> enterButton;
    Ref<Widget> picture;
    Ref<UIRemoteImage> remotePicture;  // of rooms that a server sends
    Ref<SceneObject> winCoin, feeCoin; // beside amounts, not beside words
    Ref<SceneObject> eliteMark, help;
    bool isGoingToCareer = false, usePoolClub = false; // see RoomSign
    std::string screenNameForOfflineRoom;
    FIELDS(RoomSelectButton, Component, bckImage, roomNameLabel, influenceLabel, winLabel, enterLabel,
           feeLabel, lockDescriptionLabel, stars, lockContainer, progressSprite, enterButton, picture,
           remotePicture, winCoin, feeCoin, eliteMark, help, isGoingToCareer, usePoolClub,
           screenNameForOfflineRoom)

    void Init(RoomInfo& room);
    void ShowLock(bool isLocked);
    bool isElite() const;
    void WearLook(bool isMain); // one room's way in is the main button of the screen
    std::function<void()> onEntered;

    void ListOperations(OperationList& list) override;
    void OnClick(); // enters, or says why not
    void OnTellMeMore();

private:
    RoomSign Sign() const;
    void ShowMoney();
    void ShowStars();
    void ShowPicture();
    RoomInfo* info = nullptr;
};

// The home of matches against others: all rooms, and the boxes below them.
class MultiplayerRoomSelect : public UILayer {
public:
    UIElementPool rooms;
    Ref<ScrollView> scrollView;
    Ref<Widget> row; // the mail, the way to friends and the rooms
    Ref<Widget> boxes;
    Ref<ScrollView> boxScroll;
    Ref<SceneObject> eliteDelimiter, eliteEnd; // behind the rooms for the best, and behind all
    FIELDS(MultiplayerRoomSelect, UILayer, rooms, scrollView, row, boxes, boxScroll, eliteDelimiter, eliteEnd)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnServerAnswer(ServerRequest&);
    void ShowRooms();
    const RoomInfo* RoomThatSuits() const;
    void MarkElite();
    Routine DoOpen(Ref<RoomSelectButton> card);
    Routine DoWelcome();

    MultiplayerRooms* shown = nullptr;
    const RoomInfo* lastEntered = nullptr;
    RoutineHandle scrolling;
};

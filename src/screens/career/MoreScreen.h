#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class AvatarDisplay;
class Label;
class UISprite;
class Widget;

// Somebody of the crew that the player is up against: beaten, next, or further on.
class CrewFace : public Component {
public:
    Ref<AvatarDisplay> picture;
    Ref<SceneObject> next, beaten;
    FIELDS(CrewFace, Component, picture, next, beaten)
};

// A door beside the career: a picture of what is behind it, and a line that says what waits there now.
class MoreDoor : public Component {
public:
    enum class Way { Bosses, Quests, Cup, Levels, Training, BackRooms, OwnStages, Events };
    friend ENUM_NAMES(Way, Bosses, Quests, Cup, Levels, Training, BackRooms, OwnStages, Events);

    Way way = Way::Bosses;
    int cells = 1; // of the page, side by side
    Ref<Label> lineLabel, numberLabel;
    std::vector<Ref<UISprite>> face; // of whoever waits, or his city
    UIElementPool crew;
    Ref<Widget> picture;
    Ref<SceneObject> things; // on its picture; small and aside on a low card
    FIELDS(MoreDoor, Component, way, cells, lineLabel, numberLabel, face, crew, picture, things)

    void ListOperations(OperationList& list) override;
    void Enter();

private:
    void OnEnabled() override;
    void ShowCrew();
};

// What else there is to play.
class MoreScreen : public UILayer {
public:
    Ref<SceneObject> doors;
    FIELDS(MoreScreen, UILayer, doors)

    static void Open();
    void ListOperations(OperationList& list) override;
    void ChangeTheMap(); // of the career, from the land to the cloth and back

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;
    void Place();
    float placedFor = 0; // that width of the window
};

#pragma once

#include "engine/core/Event.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class CenterOnChild;
class Label;
class UISprite;
class UIStyledItem;
class Widget;
struct BossDefinition;
struct CityDefinition;

// A city, or one of its crew, among all others.
class CrewScreenItem : public Component {
public:
    Ref<SceneObject> bossParts, crewParts; // shown for the one and the other
    Ref<UISprite> avatar;
    Ref<Label> nameLabel, titleLabel, countLabel;
    Ref<SceneObject> passedParts, lockedWidget, centeredRing; // the ring: the story below is his
    Ref<UIStyledItem> crewSign;
    Ref<Widget> face, crewColor; // dim before its city is reached; in the city's colour
    FIELDS(CrewScreenItem, Component, bossParts, crewParts, avatar, nameLabel, titleLabel, countLabel,
           passedParts, lockedWidget, centeredRing, crewSign, face, crewColor)

    void Init(CityDefinition& city, BossDefinition* boss); // without a boss, the city itself
    CityDefinition* city = nullptr;
    BossDefinition* boss = nullptr;
};

// All cities and their crews in a row. Behind whoever is in the middle stands the table of his city.
class CrewScreen : public UILayer {
public:
    UIElementPool scrollableElements;
    Ref<CenterOnChild> row;
    Ref<Label> storyLabel;
    float distance = 190; // from one to the next
    FIELDS(CrewScreen, UILayer, scrollableElements, row, storyLabel, distance)

    static void Open();

private:
    void OnEnabled() override;
    void OnDisabled() override { centering = {}; }
    Routine DoFocus(Ref<SceneObject> focus);
    void SetScreenFromItem();

    Subscription centering;
    const CityDefinition* shownCity = nullptr;
};

#pragma once

#include "editor/ChallengeRoomsDB.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <vector>

class ChallengeRoomsView;
class Label;
class ScrollView;
class TableFromAbove;
class UISprite;

// A table that the player may lay a stage on, or how he gets to it.
class ChallengeRoomListItem : public Component {
public:
    struct FillContainer {
        Ref<Label> label;
        Ref<UISprite> fill;
        FIELDS(FillContainer, NoBase, label, fill)
    };
    Ref<TableFromAbove> table;
    Ref<Label> titleLabel, descriptionLabel, buttonLabel;
    Ref<SceneObject> lockedParts;
    std::vector<FillContainer> fillContainers;
    FIELDS(ChallengeRoomListItem, Component, table, titleLabel, descriptionLabel, buttonLabel, lockedParts,
           fillContainers)

    void Init(const ChallengeRoomsDB::Room& shown);
    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    const ChallengeRoomsDB::Room* room = nullptr;
};

// Where a new stage begins.
class ChallengeRoomsView : public UILayer {
public:
    UIElementPool elementPool;
    Ref<ScrollView> scrollView;
    FIELDS(ChallengeRoomsView, UILayer, elementPool, scrollView)

    static void Open();
    void Init();

private:
    void OnEnabled() override;
};

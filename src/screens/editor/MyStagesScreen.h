#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>

class Button;
class Label;
class MyStagesScreen;
class TableFromAbove;
class ScrollView;
struct UserChallenge;

// One of them: how it lies, and what to do with it.
class MyStageCard : public Component {
public:
    Ref<TableFromAbove> table;
    Ref<Label> nameLabel, stateLabel;
    Ref<SceneObject> clearedParts;
    Ref<Button> playButton;
    FIELDS(MyStageCard, Component, table, nameLabel, stateLabel, clearedParts, playButton)

    void Init(MyStagesScreen& screen, std::shared_ptr<UserChallenge> challenge);

    void ListOperations(OperationList& list) override;
    void Play();
    void Edit();
    void Delete(); // asks first

private:
    Ref<MyStagesScreen> screen;
    std::shared_ptr<UserChallenge> userChallenge;
};

// The stages that the player has laid himself.
class MyStagesScreen : public UILayer {
public:
    UIElementPool cards;
    Ref<SceneObject> emptyParts;
    Ref<ScrollView> scrollView;
    FIELDS(MyStagesScreen, UILayer, cards, emptyParts, scrollView)

    static void Open();
    void Init();

    void ListOperations(OperationList& list) override;
    void AddNew();

private:
    void OnEnabled() override;
};

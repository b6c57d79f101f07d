#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class ScrollView;
class SelectOpponentBeforeMatchScreen;
class UISprite;
struct CareerPoolAIPlayer;
struct RoomInfo;

class OpponentSelectionButton : public Component {
public:
    Ref<UISprite> avatarSprite;
    Ref<Label> nameLabel;
    FIELDS(OpponentSelectionButton, Component, avatarSprite, nameLabel)

    void Init(SelectOpponentBeforeMatchScreen& screen, const CareerPoolAIPlayer& player);
    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    Ref<SelectOpponentBeforeMatchScreen> screen;
    const CareerPoolAIPlayer* player = nullptr;
};

// Which of the computer's players sits down in a room. For developers: others take whom they meet.
class SelectOpponentBeforeMatchScreen : public UILayer {
public:
    UIElementPool opponentsPool;
    Ref<ScrollView> scrollView;
    FIELDS(SelectOpponentBeforeMatchScreen, UILayer, opponentsPool, scrollView)

    static void Show(RoomInfo& room);
    void StartGame(const CareerPoolAIPlayer& player);

private:
    void OnEnabled() override { Init(); }
    void Init();
    RoomInfo* room = nullptr;
};

#pragma once

#include "engine/widgets/Pointer.h"
#include "play/PoolBallType.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <optional>

class BallCloseUp;
class Button;
class Label;
class LevelEditorScreen;
class TableFromAbove;
class UISprite;
class Widget;
struct UserChallenge;

// What a finger takes balls from: the table, or a place in the tray, which holds one.
class BallSource : public Component, public PointerListener {
public:
    FIELDS(BallSource, Component)

    Ref<LevelEditorScreen> editor;                 // which sets both
    PoolBallType type = PoolBallType::UnknownType; // the table: whichever is nearest

private:
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
};

// Where a player lays the balls of a stage of his own, seen from above. Every change is kept as it is made.
class LevelEditorScreen : public UILayer {
public:
    Ref<TableFromAbove> table;
    Ref<BallCloseUp> closeUp;
    Ref<Widget> room, tray, panel; // the room is for table and tray
    UIElementPool ballButtons;
    Ref<UISprite> ballInHand; // while it is off the table
    Ref<Widget> marker;
    Ref<Label> titleLabel, countLabel, headlineLabel, ballsLabel, ballsHintLabel, clearedLabel, clearedHintLabel,
        cueBallsLabel;
    Ref<UISprite> ballsMark, clearedMark;
    Ref<Button> undoButton, clearButton, tryButton, lessButton, moreButton;
    FIELDS(LevelEditorScreen, UILayer, table, closeUp, room, tray, panel, ballButtons, ballInHand, marker,
           titleLabel, countLabel, headlineLabel, ballsLabel, ballsHintLabel, clearedLabel, clearedHintLabel,
           cueBallsLabel, ballsMark, clearedMark, undoButton, clearButton, tryButton, lessButton, moreButton)

    static void Open(std::shared_ptr<UserChallenge> challenge);

    void TakeBall(PoolBallType type); // with the finger of this event; an unknown type: the nearest one
    void MoveBall();
    void PutDownBall();

    void ListOperations(OperationList& list) override;
    void GoBack();
    void Undo();
    void Clear();
    void Try();
    void ChangeCueBalls(int by);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void FitToWindow();
    void Show();
    void ShowHand();

    struct Hand {
        PoolBallType type;
        int finger;
        Vector2 grip;           // from the finger to the ball, in metres
        bool isOverTable, isNew; // new ones come from the tray
    };
    std::optional<Hand> hand;
    std::shared_ptr<UserChallenge> userChallenge;
};

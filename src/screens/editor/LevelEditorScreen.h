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

    // Which its editor sets. The table has neither ball nor prop.
    Ref<LevelEditorScreen> editor;
    std::optional<PoolBallType> type;
    std::string prop;

private:
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
};

// Where a player lays the balls of a stage of his own, seen from above. Every change is kept as it is made.
class LevelEditorScreen : public UILayer {
public:
    Ref<TableFromAbove> table;
    Ref<BallCloseUp> closeUp;
    Ref<Widget> room, tray, panel;  // the room is for table and tray
    Ref<SceneObject> cueBallsWords; // beside their picture, where there is room
    UIElementPool ballButtons;
    Ref<UISprite> ballInHand; // while it is off the table
    Ref<Widget> marker;
    Ref<Label> titleLabel, countLabel, headlineLabel, ballsLabel, ballsHintLabel, clearedLabel,
        clearedHintLabel, publishedLabel, publishedHintLabel, cueBallsLabel, doneLabel;
    Ref<UISprite> ballsMark, clearedMark, publishedMark, trayIcon;
    Ref<Button> undoButton, clearButton, tryButton, lessButton, moreButton;
    FIELDS(LevelEditorScreen, UILayer, table, closeUp, room, tray, panel, cueBallsWords, ballButtons,
           ballInHand, marker, titleLabel, countLabel, headlineLabel, ballsLabel, ballsHintLabel,
           clearedLabel, clearedHintLabel, publishedLabel, publishedHintLabel, cueBallsLabel, doneLabel,
           ballsMark, clearedMark, publishedMark, trayIcon, undoButton, clearButton, tryButton, lessButton,
           moreButton)

    static void Open(std::shared_ptr<UserChallenge> challenge);

    void TakeBall(const BallSource& source); // with the finger of this event
    void MoveBall();
    void PutDownBall();

    void ListOperations(OperationList& list) override;
    void Undo();
    void Clear();
    void Try();
    void Done(); // with it, or with what a cleared one can do next
    void Rename();
    void ChangeGrid();
    void ChangeTray(); // balls, or other things
    void ChangeCueBalls(int by);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void FitToWindow();
    void FillTray();
    bool IsSpent(const BallSource& source) const;
    std::optional<int> Lay(Vector3 place); // what is in the hand
    void TellThatTableIsFull();
    void Show();
    void ShowHand();

    struct Hand {
        std::optional<PoolBallType> type; // none: a prop
        std::string prop;
        std::optional<int> laid; // on the table; one from the tray lies there once it was over it
        int finger;
        Vector2 grip; // from the finger to the ball, in metres
        bool isOverTable;
    };
    std::optional<Hand> hand;
    int gridColumns = 0;
    bool areThingsShown = false;
    std::shared_ptr<UserChallenge> userChallenge;
};

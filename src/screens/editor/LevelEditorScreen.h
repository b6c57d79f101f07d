#pragma once

#include "engine/widgets/Pointer.h"
#include "play/PoolBallType.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <memory>
#include <optional>

class BallCloseUp;
class Button;
class Label;
class LevelEditorScreen;
class PointTo;
class ScrollView;
class TableFromAbove;
class TableView;
class UISprite;
class UIStyledItem;
class Widget;
struct BallSetting;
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
    Ref<TableView> view;
    Ref<BallCloseUp> closeUp;
    Ref<Widget> room, tray, panel; // the room is for table and tray
    Ref<ScrollView> trayView;      // what lies in the tray
    Ref<SceneObject> moreOfTray;
    Ref<PointTo> guide; // a hand that shows how the first ball comes onto the table
    Ref<SceneObject> guideEnd;
    Ref<SceneObject> cueBallsWords; // beside their picture, where there is room
    UIElementPool ballButtons;
    Ref<UISprite> ballInHand; // while it is off the table
    Ref<Widget> marker;
    Ref<Label> titleLabel, countLabel, headlineLabel, ballsLabel, ballsHintLabel, clearedLabel,
        clearedHintLabel, publishedLabel, publishedHintLabel, cueBallsLabel, doneLabel;
    Ref<UISprite> ballsMark, clearedMark, publishedMark, trayIcon;
    Ref<Button> undoButton, clearButton, tryButton, lessButton, moreButton;
    Ref<UIStyledItem> clearIcon;
    Ref<SceneObject> energy; // that an attempt costs
    Ref<Label> energyLabel, lessEnergyLabel;
    Ref<SceneObject> editGridLabel;
    float columnsCount = 10, rowsCount = 10; // of the grid, which shows while something moves
    float gridChangeSpeed = 3;               // for a finger's way over the whole screen
    FIELDS(LevelEditorScreen, UILayer, table, view, closeUp, room, tray, panel, trayView, moreOfTray, guide,
           guideEnd, cueBallsWords, ballButtons, ballInHand, marker, titleLabel, countLabel, headlineLabel,
           ballsLabel, ballsHintLabel, clearedLabel, clearedHintLabel, publishedLabel, publishedHintLabel,
           cueBallsLabel, doneLabel, ballsMark, clearedMark, publishedMark, trayIcon, undoButton, clearButton,
           tryButton, lessButton, moreButton, clearIcon, energy, energyLabel, lessEnergyLabel, editGridLabel,
           columnsCount, rowsCount, gridChangeSpeed)

    // `whenLeft`: where the way back leads while the stage is still to be cleared.
    static void Open(std::shared_ptr<UserChallenge> challenge, std::function<void()> whenLeft = {});
    // An attempt to clear it. The way to the balls stands in its menu.
    static void Play(const std::shared_ptr<UserChallenge>& challenge);

    void TakeBall(const BallSource& source); // with the finger of this event
    void MoveBall();
    void PutDownBall();

    void ListOperations(OperationList& list) override;
    void Undo();
    void Clear(); // of what is selected, or of everything
    void Try();
    void Done(); // with it, or with what a cleared one can do next
    void Rename();
    void ToggleEditGrid(); // a finger on the table then changes it
    void ChangeTray();     // balls, or other things
    void ShowMoreOfTray();
    void ChangeCueBalls(int by);
    void GoBack() override;

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void FitToWindow();
    void FitTray(float width, float upperEdge);
    void FillTray();
    Routine ShowTrayFromItsBegin();
    bool IsPulledOut(Vector2 finger, Vector2 way); // of the tray; sideways it only moves that
    std::optional<int> Lay(Vector3 place);         // what is in the hand
    void TellThatTableIsFull();
    const BallSetting* SelectedBall() const; // none: nothing is, or something else
    void ChangeGrid(Vector2 way);
    void Show();
    void ShowEnergy();
    void ShowHand();
    void ShowGuide();

    struct Hand {
        std::optional<PoolBallType> type; // none: a prop
        std::string prop;
        std::optional<int> laid; // on the table; one from the tray lies there once it was over it
        int finger;
        Vector2 grip; // from the finger to the ball, in metres
        bool isOverTable;
        bool isPulledOut, movesTray = false;
        Vector3 trayPlace; // before
    };
    std::optional<Hand> hand;
    std::optional<int> selected; // by a tap on the table; never the white
    bool isGridEdited = false;
    bool areThingsShown = false, isTrayReady = false;
    float fittedWidth = 0;
    std::shared_ptr<UserChallenge> userChallenge;
    std::function<void()> whenLeft;
};

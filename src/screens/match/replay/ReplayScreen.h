#pragma once

#include "play/display/ReplayScreen.h"
#include "ui/widgets/UIElementPool.h"

class Camera;
class Label;
class SnookerBallDisplay;
class UIPoolBall;
class Widget;

// One shot of the list.
class ReplayScreenButton : public Component {
public:
    Ref<Label> turnNumberLabel, playerIdLabel, ballInfoLabel, aimTimeLabel;
    Ref<UIPoolBall> poolBall;
    Ref<SnookerBallDisplay> snookerBall;
    Ref<SceneObject> select;
    FIELDS(ReplayScreenButton, Component, turnNumberLabel, playerIdLabel, ballInfoLabel, aimTimeLabel, poolBall,
           snookerBall, select)

    void Init(size_t number, const MatchDisplay::ReplayScreen::Shot& shot);
    void SetActive(size_t activeShot);
    void OnClick();
    void ListOperations(OperationList& list) override;

private:
    void ShowBalls(const std::vector<PoolBallType>& potted);
    size_t turn = 0;
};

// The shots of a recorded match beside the table, which moves over for them.
class ReplayScreen : public Component, public MatchDisplay::ReplayScreen {
public:
    UIElementPool listElementPool;
    Ref<Label> nameLabel;
    Ref<Widget> column; // covers this part of the screen
    Ref<SceneObject> playButton, pauseButton, detailsButton, detailsEndButton;
    FIELDS(ReplayScreen, Component, listElementPool, nameLabel, column, playButton, pauseButton, detailsButton,
           detailsEndButton)

    void Init(const std::string& whose, const std::vector<Shot>& shots, Controls newControls) override;
    void SetActive(size_t shot) override;
    void Hide() override;

    void SetTurn(size_t shot);
    void Play() { SetPlaying(true); }
    void Pause() { SetPlaying(false); }
    void ShowDetails() { LookAround(true); }
    void EndDetails() { LookAround(false); }
    void Leave();
    void ListOperations(OperationList& operations) override;

private:
    void OnDisabled() override { ShareScreen(0); }
    void OnFrame(float) override;
    void SetPlaying(bool isPlaying);
    void LookAround(bool isLooking);
    void ShareScreen(float part);

    std::vector<Ref<ReplayScreenButton>> replayScreenButtons;
    Controls controls;
};

#pragma once

#include "play/display/ReplayScreen.h"
#include "ui/widgets/UIElementPool.h"

class AvatarDisplay;
class Label;
class ScrollView;
class SnookerBallDisplay;
class UIPoolBall;
class UISlider;
class UISprite;
class Widget;

// One shot of the list.
class ReplayScreenButton : public Component {
public:
    Ref<Label> turnNumberLabel, playerIdLabel, ballInfoLabel, shotInfoLabel, aimTimeLabel;
    Ref<UIPoolBall> poolBall, secondPoolBall; // the second is half behind the first
    Ref<SnookerBallDisplay> snookerBall;
    Ref<SceneObject> select;
    FIELDS(ReplayScreenButton, Component, turnNumberLabel, playerIdLabel, ballInfoLabel, shotInfoLabel,
           aimTimeLabel, poolBall, secondPoolBall, snookerBall, select)

    void Init(size_t number, const MatchDisplay::ReplayScreen::Shot& shot);
    void SetActive(size_t activeShot);
    void OnClick();
    void ListOperations(OperationList& list) override;

private:
    void ShowBalls(const std::vector<PoolBallType>& potted);
    size_t turn = 0;
};

// The shots of a recorded match beside the table, which moves over for them, and what is told of the one that
// runs.
class ReplayScreen : public Component, public MatchDisplay::ReplayScreen {
public:
    UIElementPool listElementPool;
    Ref<ScrollView> scrollView;
    Ref<Label> nameLabel;
    Ref<Widget> column; // covers this part of the screen
    Ref<SceneObject> playButton, pauseButton, detailsButton, detailsEndButton;
    Ref<SceneObject> playerInfoPanel;
    Ref<AvatarDisplay> avatarDisplay;
    Ref<Label> scoreLabel, timeLabel, placeLabel, rankLabel;
    Ref<SceneObject> currentTurnPanel;
    Ref<Label> currentTurnLabelText, shotInfoLabel, secToPotLabel;
    Ref<UISprite> timeFill;
    Ref<Label> whoseTurnLabel;
    Ref<UISlider> scrollBar; // through the whole match
    FIELDS(ReplayScreen, Component, listElementPool, scrollView, nameLabel, column, playButton, pauseButton,
           detailsButton, detailsEndButton, playerInfoPanel, avatarDisplay, scoreLabel, timeLabel, placeLabel,
           rankLabel, currentTurnPanel, currentTurnLabelText, shotInfoLabel, secToPotLabel, timeFill,
           whoseTurnLabel, scrollBar)

    void Init(const std::string& whose, const std::vector<Shot>& shots, Controls newControls) override;
    void ShowRanking(std::shared_ptr<const Ranking> ranking, const std::string& rankName) override;
    struct StandingLabels {
        const Ref<Label>&score, &time, &place, &rank;
    };
    static void ShowStanding(const Ranking& ranking, const std::string& rankName,
                             const StandingLabels& labels);
    void SetActive(size_t shot, float secondsToPot) override;
    void ShowProgress(float part) override;
    void ShowPlayer(const std::string& whoseTurn) override;
    void Hide() override;

    size_t currentTurn = 0;

    void SetTurn(size_t shot);
    void ShowNext(); // after the last one the first
    void SetTime();  // the slider has moved
    void Play() { SetPlaying(true); }
    void Pause() { SetPlaying(false); }
    void ShowDetails() { LookAround(true); }
    void EndDetails() { LookAround(false); }
    void ShowProfile();
    void Leave();
    void ListOperations(OperationList& operations) override;

private:
    void OnDisabled() override { ShareScreen(0); }
    void OnFrame(float) override;
    void SetPlaying(bool isPlaying);
    void LookAround(bool isLooking);
    void ShareScreen(float part);
    bool IsInWindow(const Widget& row) const;

    std::vector<Ref<ReplayScreenButton>> replayScreenButtons;
    std::vector<std::string> difficulties; // of the shots
    std::shared_ptr<const Ranking> playerRanking;
    Controls controls;
};

#pragma once

#include "play/MatchDisplay.h"
#include "screens/match/TimerColors.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/style/UIStyledItem.h"

class Label;
class PottedBallsDisplay;
class UISprite;
class Widget;

// Both players of a frame of pool at the upper edge: whose turn it is, how long it lasts, and what each has
// to pot.
class PoolScoreBoard : public Component, public MatchDisplay::PoolScoreBoard {
public:
    using ColorDef = TimerColors::ColorDef;
    struct ScoreBoard {
        Ref<Label> nameLabel, scoreLabel, timeLabel, timeoutLabel, rankLabel, rankLabelActive;
        Ref<Widget> timeoutContainer;
        Ref<UISprite> avatarDisplay, fillSprite;
        Ref<PottedBallsDisplay> pottedBallsDisplay;
        UIStyledItem::StyleSet activeStyle, notActiveStyle;
        FIELDS(ScoreBoard, NoBase, nameLabel, scoreLabel, timeLabel, timeoutLabel, rankLabel, rankLabelActive,
               timeoutContainer, avatarDisplay, fillSprite, pottedBallsDisplay, activeStyle, notActiveStyle)

        void Init(const std::string& name) const;
        void SetTimeoutActive(bool active) const;
    };

    Ref<Label> centerLabel;
    Ref<Widget> scoreBoard;
    std::vector<ScoreBoard> scoreBoards; // one for each seat
    std::vector<ColorDef> colors;
    Ref<UIAnimationElement> stripesOrSolidsHideAnimation;
    Ref<Label> stripesOrSolidsMessage;
    FIELDS(PoolScoreBoard, Component, centerLabel, scoreBoard, scoreBoards, colors,
           stripesOrSolidsHideAnimation, stripesOrSolidsMessage)

    void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
              const MatchDisplay::Profile& profile1, const MatchDisplay::Profile& profile2) override;
    void SetActive(bool active) override;
    void SetActivePlayer(int player) override;
    void SetScore(int player, int score) override;
    void ShowScore(bool show) override;
    void SetRank(int player, const std::string& rank) override;
    void SetAvatar(int player, const MatchDisplay::Avatar& avatar) override;
    void SetCenterLabel(const std::string& text) override;
    void SetFill(int player, float fill, const std::string& text) override;
    void SetTimeoutActive(bool active) override;
    void SetTime(int secondsPlayed) override;
    void HideTime() override { SetTimeoutActive(false); }
    void TopViewDisable(bool disable) override;

    void Set8BallPottedBallsDisplayActive(bool active) override;
    void SetBallsType(int playerIndexThatHasStripes) override;
    void UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                  KoruPhysics::PhysicsBody* pocket) override;

private:
    void OnFrame(float seconds) override { time += seconds; }
    const ScoreBoard& Board(int player) const { return scoreBoards.at(static_cast<size_t>(player)); }
    float time = 0; // of the blinking colours
};

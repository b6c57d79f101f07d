/*
 * Implements the pool score board of MatchDisplay on top of two SeatBoards. Calls that concern a
 * single seat are passed on right here, while those that touch both seats or the shared labels are
 * in the source file. A clock that runs with the frames feeds the colours of the turn timer.
 */
#pragma once

#include "screens/match/SeatBoard.h"
#include "screens/match/TimerColors.h"
#include "ui/animation/UIAnimationElement.h"

// Both players of a frame of pool at the upper edge: whose turn it is, how long it lasts, and what each has
// to pot.
class PoolScoreBoard : public Component, public MatchDisplay::PoolScoreBoard {
public:
    using ColorDef = TimerColors::ColorDef;
    Ref<Label> centerLabel;
    Ref<Widget> scoreBoard;
    // The index is the player's number, and Init needs at least two entries.
    std::vector<SeatBoard> scoreBoards; // one for each seat
    // SetFill hands these to TimerColors, together with the fill and the running time.
    std::vector<ColorDef> colors;
    Ref<UIAnimationElement> stripesOrSolidsHideAnimation;
    Ref<Label> stripesOrSolidsMessage;
    FIELDS(PoolScoreBoard, Component, centerLabel, scoreBoard, scoreBoards, colors,
           stripesOrSolidsHideAnimation, stripesOrSolidsMessage)

    void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
              const MatchDisplay::Profile& profile1, const MatchDisplay::Profile& profile2) override;
    void SetActive(bool active) override { Owner().SetActive(active); }
    void SetActivePlayer(int player) override;
    void SetScore(int player, int score) override { Board(player).SetScore(score); }
    void ShowScore(bool show) override;
    void SetRank(int player, const std::string& rank) override { Board(player).SetRank(rank); }
    void SetAvatar(int player, const MatchDisplay::Avatar& avatar) override {
        Board(player).SetAvatar(avatar);
    }
    void SetCenterLabel(const std::string& text) override;
    void SetFill(int player, float fill, const std::string& text) override;
    void SetTimeoutActive(bool active) override;
    void SetTime(int secondsPlayed) override;
    // Takes away the timeout of both seats. The played time in the centre label stays.
    void HideTime() override { SetTimeoutActive(false); }
    void TopViewDisable(bool disable) override;

    void Set8BallPottedBallsDisplayActive(bool active) override;
    void SetBallsType(int playerIndexThatHasStripes) override;
    void UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                  KoruPhysics::PhysicsBody* pocket) override;

private:
    void OnFrame(float seconds) override { time += seconds; }
    // A player outside the list makes at() throw std::out_of_range. A negative number does so too,
    // as the cast turns it into a huge index.
    SeatBoard& Board(int player) { return scoreBoards.at(static_cast<size_t>(player)); }
    float time = 0; // of the blinking colours
};

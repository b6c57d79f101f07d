#pragma once

#include "display/boards/SeatBoards.h"
#include "play/display/PoolScoreBoard.h"

// Both players of a frame of pool at the upper edge: whose turn it is, how long it lasts, and what each has
// to pot.
class PoolScoreBoard : public SeatBoards, public MatchDisplay::PoolScoreBoard {
public:
    Ref<UIAnimationElement> stripesOrSolidsHideAnimation;
    Ref<Label> stripesOrSolidsMessage;
    Ref<UISprite> ballOn; // large, between the players
    FIELDS(PoolScoreBoard, SeatBoards, stripesOrSolidsHideAnimation, stripesOrSolidsMessage, ballOn)

    void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
              const MatchDisplay::Profile& profile1, const MatchDisplay::Profile& profile2) override;
    void ShowScore(bool show) override;
    void ShowTime();

    void Set8BallPottedBallsDisplayActive(bool active) override;
    void SetBallsType(int playerIndexThatHasStripes) override;
    void SetBallOn(PoolBallType ball) override;
    void UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                  KoruPhysics::PhysicsBody* pocket) override;

private:
    void ShowBallOn(bool show);
};

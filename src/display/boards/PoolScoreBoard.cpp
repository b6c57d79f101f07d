/*
 * Hands the state of a pool frame to the boards of both seats and keeps what stands between them:
 * the message about stripes or solids and the ball on. Init comes first and fills both seats.
 * SetBallsType gives the seats their groups, SetBallOn names one ball for both, and each of them
 * reaches the same rows of potted balls, which a seat may lack.
 */
#include "display/boards/PoolScoreBoard.h"

#include "display/balls/PottedBallsDisplay.h"
#include "foundation/localisation/L10NString.h"
#include "ui/tools/UITools.h"

DESCRIBED(PoolScoreBoard)

void PoolScoreBoard::Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
                          const MatchDisplay::Profile& profile1, const MatchDisplay::Profile& profile2) {
    Board(0).Init({.name = name1, .flag = flag1, .profile = profile1});
    Board(1).Init({.name = name2, .flag = flag2, .profile = profile2});
    // SetBallsType only tells a message that differs from the text on the label, so a text left
    // from the last frame could keep the first one from being told.
    UITools::ChangeText(stripesOrSolidsMessage, "");
}

void PoolScoreBoard::ShowScore(bool show) {
    for (const Ref<SeatBoard>& board : scoreBoards)
        UITools::SetActive(board->scoreLabel, show);
}

void PoolScoreBoard::ShowTime() {
    for (const Ref<SeatBoard>& board : scoreBoards)
        UITools::SetActive(board->timeoutContainer, true);
    UITools::SetActive(centerLabel, true);
    UITools::SetActive(Board(0).timeLabel, true);
}

// -- Balls

void PoolScoreBoard::Set8BallPottedBallsDisplayActive(bool active) {
    for (const Ref<SeatBoard>& board : scoreBoards)
        if (board->pottedBallsDisplay) board->pottedBallsDisplay->SetActive(active);
    ShowBallOn(false);
}

// It takes the place of the series' length, which moves below it.
void PoolScoreBoard::ShowBallOn(bool show) {
    UITools::SetActive(ballOn, show);
    if (!ballOn || !seriesLabel) return;
    // Counted from the ball each time, so repeated calls do not push the label further down. With
    // a ball 60 high and a label 20 high it stands 40 lower.
    Vector3 place = ballOn->GetTransform().LocalPosition();
    if (show) place.y -= (ballOn->Height() + seriesLabel->Height()) / 2;
    seriesLabel->GetTransform().SetLocalPosition(place);
}

void PoolScoreBoard::SetBallOn(PoolBallType ball) {
    // PoolBall1 gives 1, and the value eight after it gives 9, hence the sprite ball-9.
    const int number = static_cast<int>(ball) - static_cast<int>(PoolBallType::PoolBall1) + 1;
    UITools::ChangeSprite(ballOn, "ball-" + std::to_string(number));
    ShowBallOn(true);
    for (const Ref<SeatBoard>& board : scoreBoards)
        if (board->pottedBallsDisplay) board->pottedBallsDisplay->ShowInOrder();
}

void PoolScoreBoard::SetBallsType(int playerIndexThatHasStripes) {
    if (playerIndexThatHasStripes < 0) // the table is open again
        return UITools::ChangeText(stripesOrSolidsMessage, "");
    const char* message = playerIndexThatHasStripes == 0 ? "you are stripes" : "you are solids";
    const std::string told = L10N(message).ToUpper().ToString();
    if (stripesOrSolidsMessage && stripesOrSolidsMessage->Text() != told) { // some matches say it each turn
        UITools::ChangeText(stripesOrSolidsMessage, told);
        UITools::PlayAnimation(stripesOrSolidsHideAnimation);
    }
    // Stripes go to the given seat and solids to the other: for 1, board 1 gets stripes and board
    // (1 + 1) % 2 = 0 gets solids.
    for (const int offset : {0, 1})
        if (const auto& row = Board((playerIndexThatHasStripes + offset) % 2).pottedBallsDisplay)
            row->SetBallsType(offset == 0 ? PoolBallType::Stripes : PoolBallType::Solids);
}

void PoolScoreBoard::UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                              KoruPhysics::PhysicsBody*) {
    for (const Ref<SeatBoard>& board : scoreBoards)
        if (board->pottedBallsDisplay) board->pottedBallsDisplay->Show(onTheTable, potted);
}

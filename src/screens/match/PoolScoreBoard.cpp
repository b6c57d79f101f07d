/*
 * Carries what happens in a pool match to the widgets of the score board. Calls about one player
 * go through Board to that player's SeatBoard, and calls about both loop over the seats. The
 * centre label and the stripes or solids message are shared by the two.
 */
#include "screens/match/PoolScoreBoard.h"

#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "screens/match/PottedBallsDisplay.h"
#include "ui/tools/UITools.h"

DESCRIBED(PoolScoreBoard)

void PoolScoreBoard::Init(const std::string& name1, const std::string& name2, int, int,
                          const MatchDisplay::Profile&, const MatchDisplay::Profile&) {
    Board(0).Init(name1);
    Board(1).Init(name2);
}

void PoolScoreBoard::SetActivePlayer(int player) {
    for (const int seat : {0, 1})
        Board(seat).SetActive(seat == player);
}

void PoolScoreBoard::ShowScore(bool show) {
    for (const SeatBoard& board : scoreBoards)
        UITools::SetActive(board.scoreLabel, show);
}

void PoolScoreBoard::SetCenterLabel(const std::string& text) { UITools::ChangeText(centerLabel, text); }

void PoolScoreBoard::SetFill(int player, float fill, const std::string& text) {
    // The colour is worked out at the moment of the call from the fill and the running time, so a
    // blinking colour changes only as often as this is called.
    Board(player).SetFill(fill, text, TimerColors::GetColor(colors, fill, time));
}

void PoolScoreBoard::SetTimeoutActive(bool active) {
    for (const SeatBoard& board : scoreBoards)
        board.SetTimeoutActive(active);
}

void PoolScoreBoard::SetTime(int secondsPlayed) {
    const std::string text = KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(secondsPlayed));
    // The same label serves SetCenterLabel, so the later call wins. Of the seats, just the first
    // gets the time.
    UITools::ChangeText(centerLabel, text);
    UITools::ChangeText(Board(0).timeLabel, text);
}

void PoolScoreBoard::TopViewDisable(bool disable) { UITools::SetAlpha(scoreBoard, disable ? 0.3f : 1); }

// -- Balls

void PoolScoreBoard::Set8BallPottedBallsDisplayActive(bool active) {
    for (const SeatBoard& board : scoreBoards)
        if (board.pottedBallsDisplay) board.pottedBallsDisplay->SetActive(active);
}

void PoolScoreBoard::SetBallsType(int playerIndexThatHasStripes) {
    if (playerIndexThatHasStripes < 0) return; // the table is open again
    // The message speaks to seat 0: index 0 reads as stripes, index 1 as solids.
    const char* message = playerIndexThatHasStripes == 0 ? "you are stripes" : "you are solids";
    UITools::ChangeText(stripesOrSolidsMessage, L10N(message).ToUpper().ToString());
    UITools::PlayAnimation(stripesOrSolidsHideAnimation);
    // Offset 0 is the seat with stripes, offset 1 the other one. For index 1 that gives seat 1
    // stripes and seat (1 + 1) % 2 = 0 solids.
    for (const int offset : {0, 1})
        if (const auto& row = Board((playerIndexThatHasStripes + offset) % 2).pottedBallsDisplay)
            row->SetBallsType(offset == 0 ? PoolBallType::Stripes : PoolBallType::Solids);
}

void PoolScoreBoard::UpdatePottedBallsDisplay(const PoolBalls& onTheTable, PoolBall& potted,
                                              KoruPhysics::PhysicsBody*) {
    // Both rows get the same table and the same potted ball, whichever player potted it.
    for (const SeatBoard& board : scoreBoards)
        if (board.pottedBallsDisplay) board.pottedBallsDisplay->Show(onTheTable, potted);
}

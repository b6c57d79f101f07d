/*
 * Carries what happens in a snooker match to the widgets of the score board. It hands names, turn,
 * clock and break to the SeatBoards and writes the played time to the centre.
 */
#include "screens/match/SnookerScoreBoard.h"

#include "base/Log.h"
#include "foundation/core/KoruFormat.h"
#include "screens/match/PlayerBreakDisplay.h"
#include "ui/tools/UITools.h"

DESCRIBED(SnookerScoreBoard)

void SnookerScoreBoard::Init(const std::string& name1, const std::string& name2, int, int,
                             const MatchDisplay::Profile&, const MatchDisplay::Profile&, bool) {
    Board(0).Init(name1);
    Board(1).Init(name2);
}

void SnookerScoreBoard::SetActivePlayer(int player) {
    for (const int seat : {0, 1})
        Board(seat).SetActive(seat == player);
}

void SnookerScoreBoard::SetCenterLabel(const std::string& text) { UITools::ChangeText(centerLabel, text); }

void SnookerScoreBoard::SetFill(int player, float fill, const std::string& text) {
    // Picks the colour for this very moment; it holds until the next call.
    Board(player).SetFill(fill, text, TimerColors::GetColor(colors, fill, time));
}

void SnookerScoreBoard::SetTimeoutActive(bool active) {
    for (const SeatBoard& board : scoreBoards)
        board.SetTimeoutActive(active);
}

void SnookerScoreBoard::SetTime(int secondsPlayed) {
    const std::string text = KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(secondsPlayed));
    UITools::ChangeText(centerLabel, text);
    // The played time appears in the centre and at the first seat.
    UITools::ChangeText(Board(0).timeLabel, text);
}

void SnookerScoreBoard::TopViewDisable(bool disable) { UITools::SetAlpha(scoreBoard, disable ? 0.3f : 1); }

void SnookerScoreBoard::SetPlayerBreak(int player, const PlayerBreak& visit) {
    // One seat at most shows a break, so the other one's is closed in the same pass.
    for (const int seat : {0, 1})
        Board(seat).SetPlayerBreakActive(seat == player);
    // The display is optional, and a seat without one skips the break.
    if (const auto& display = Board(player).playerBreakDisplay) display->Show(visit);
}

void SnookerScoreBoard::HidePlayerBreak() {
    Log::Info("HIDE PLAYER BREAK");
    // The rank labels do not change here; they go back with SetTimeoutActive(false).
    for (const SeatBoard& board : scoreBoards)
        board.SetPlayerBreakActive(false);
}

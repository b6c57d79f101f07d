/*
 * Prepares both seats of a frame and lets the break in progress trade places with the texts in the
 * middle. SetPlayerBreak shows the visit at one seat and turns the break off at the other;
 * HidePlayerBreak turns it off at all seats and brings the texts back.
 */
#include "display/boards/SnookerScoreBoard.h"

#include "base/Log.h"
#include "display/boards/PlayerBreakDisplay.h"
#include "ui/tools/UITools.h"

DESCRIBED(SnookerScoreBoard)

void SnookerScoreBoard::Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
                             const MatchDisplay::Profile& profile1, const MatchDisplay::Profile& profile2,
                             bool hideRank2) {
    // The first player's rank is not hidden, as hideRank stays at its default.
    Board(0).Init({.name = name1, .flag = flag1, .profile = profile1});
    Board(1).Init({.name = name2, .flag = flag2, .profile = profile2, .hideRank = hideRank2});
    ShowSeries(true);
}

void SnookerScoreBoard::SetPlayerBreak(int player, const PlayerBreak& visit) {
    for (const int seat : {0, 1})
        Board(seat).SetPlayerBreakActive(seat == player);
    if (const auto& display = Board(player).playerBreakDisplay) {
        display->Show(visit);
        // Asked after Show, so the middle follows the state in which this visit leaves the
        // display.
        ShowSeries(!display->isActive);
    }
}

void SnookerScoreBoard::HidePlayerBreak() {
    Log::Info("HIDE PLAYER BREAK");
    for (const Ref<SeatBoard>& board : scoreBoards)
        board->SetPlayerBreakActive(false);
    ShowSeries(true);
}

// A long break needs its place.
void SnookerScoreBoard::ShowSeries(bool show) const {
    UITools::SetActive(centerLabel, show);
    UITools::SetActive(seriesLabel, show);
}

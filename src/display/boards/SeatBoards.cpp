/*
 * Hands the state of a match to the board of each seat and writes the texts between the boards.
 * Turn and timeout calls go through all of scoreBoards, so each board also learns when it is not
 * its turn.
 */
#include "display/boards/SeatBoards.h"

#include "foundation/core/KoruFormat.h"
#include "ui/tools/UITools.h"

DESCRIBED(SeatBoards)

void SeatBoards::SetActivePlayer(int player) {
    // A player that matches no seat, such as -1, leaves all boards inactive.
    for (size_t seat = 0; seat < scoreBoards.size(); seat++)
        scoreBoards[seat]->SetActive(static_cast<int>(seat) == player);
}

void SeatBoards::SetCenterLabel(const std::string& text) { UITools::ChangeText(centerLabel, text); }

void SeatBoards::SetSeriesLabel(const std::string& text) { UITools::ChangeText(seriesLabel, text); }

void SeatBoards::SetTimeoutActive(bool active) {
    for (const Ref<SeatBoard>& board : scoreBoards)
        board->SetTimeoutActive(active);
}

void SeatBoards::SetTime(int secondsPlayed) {
    // One text for two labels; it replaces what SetCenterLabel wrote before.
    const std::string text = KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(secondsPlayed));
    UITools::ChangeText(centerLabel, text);
    UITools::ChangeText(Board(0).timeLabel, text);
}

void SeatBoards::HideTime() {
    for (const Ref<SeatBoard>& board : scoreBoards)
        UITools::SetActive(board->timeoutContainer, false);
}

void SeatBoards::TopViewDisable(bool disable) { UITools::SetAlpha(scoreBoard, disable ? 0.3f : 1); }

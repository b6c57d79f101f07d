/*
 * Turns calls that name a player into calls on that seat's SeatBoard, with the player's number as
 * the index into scoreBoards. The clock's fill gets its colour on the way, picked from colors by
 * the fill and by a running time that OnFrame adds up. Derived boards reach the seats through
 * Board.
 */
#pragma once

#include "display/boards/SeatBoard.h"
#include "display/boards/TimerColors.h"
#include "play/display/ScoreBoard.h"

// What the score boards of all games share: a side for each seat, the text between them, and the colours of
// the clock.
class SeatBoards : public Component, public virtual MatchDisplay::ScoreBoard {
public:
    using ColorDef = TimerColors::ColorDef;

    Ref<Label> centerLabel, seriesLabel;
    Ref<Widget> scoreBoard;
    std::vector<Ref<SeatBoard>> scoreBoards; // one for each seat
    std::vector<ColorDef> colors;
    FIELDS(SeatBoards, Component, centerLabel, seriesLabel, scoreBoard, scoreBoards, colors)

    void SetActive(bool active) override { Owner().SetActive(active); }
    void SetActivePlayer(int player) override;
    void SetScore(int player, int score) override { Board(player).SetScore(score); }
    void SetAvatar(int player, const MatchDisplay::Avatar& avatar) override {
        Board(player).SetAvatar(avatar);
    }
    void SetCenterLabel(const std::string& text) override;
    void SetSeriesLabel(const std::string& text) override;
    Color GetColor(float fill) const { return TimerColors::GetColor(colors, fill, time); }
    void SetFill(int player, float fill, const std::string& text) override {
        Board(player).SetFill(fill, text, GetColor(fill));
    }
    void SetTimeoutActive(bool active) override;
    void SetTime(int secondsPlayed) override;
    void HideTime() override;
    void TopViewDisable(bool disable) override;
    void ShowMessage(int player, const std::string& text) override { Board(player).ShowMessage(text); }

protected:
    SeatBoards() = default;
    // A number without a linked board throws std::out_of_range; a negative one becomes a huge
    // index and throws too.
    SeatBoard& Board(int player) { return *scoreBoards.at(static_cast<size_t>(player)); }

private:
    // This just moves the time on; a board gets a new colour with the next SetFill.
    void OnFrame(float seconds) override { time += seconds; }
    float time = 0; // of the blinking colours
};

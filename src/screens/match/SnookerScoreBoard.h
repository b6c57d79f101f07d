/*
 * Implements the snooker score board of MatchDisplay on top of two SeatBoards. Score, rank and
 * avatar go straight to the seat, while the clock, the break and the centre label are handled in
 * the source file. The time gathered from the frames drives the timer's colours.
 */
#pragma once

#include "screens/match/SeatBoard.h"
#include "screens/match/TimerColors.h"

// Both players of a frame of snooker at the upper edge: points, the turn's clock, and the break in progress.
class SnookerScoreBoard : public Component, public MatchDisplay::SnookerScoreBoard {
public:
    using ColorDef = TimerColors::ColorDef;

    Ref<Label> centerLabel;
    Ref<Widget> scoreBoard;
    // The player's number is the index, and Init, SetActivePlayer and SetPlayerBreak need two
    // entries.
    std::vector<SeatBoard> scoreBoards; // one for each seat
    // Read by SetFill to colour the timer for the current fill and time.
    std::vector<ColorDef> colors;
    FIELDS(SnookerScoreBoard, Component, centerLabel, scoreBoard, scoreBoards, colors)

    void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
              const MatchDisplay::Profile& profile1, const MatchDisplay::Profile& profile2,
              bool hideRank2) override;
    void SetActive(bool active) override { Owner().SetActive(active); }
    void SetActivePlayer(int player) override;
    void SetScore(int player, int score) override { Board(player).SetScore(score); }
    void SetRank(int player, const std::string& rank) override { Board(player).SetRank(rank); }
    void SetAvatar(int player, const MatchDisplay::Avatar& avatar) override {
        Board(player).SetAvatar(avatar);
    }
    void SetCenterLabel(const std::string& text) override;
    void SetFill(int player, float fill, const std::string& text) override;
    void SetTimeoutActive(bool active) override;
    void SetTime(int secondsPlayed) override;
    // Hides the timeout of both seats but not the played time. A seat without an active break gets
    // its normal rank label back.
    void HideTime() override { SetTimeoutActive(false); }
    void TopViewDisable(bool disable) override;
    void SetPlayerBreak(int player, const PlayerBreak& visit) override;
    void HidePlayerBreak() override;

private:
    void OnFrame(float seconds) override { time += seconds; }
    // Throws std::out_of_range for a player without a seat, negative numbers included.
    SeatBoard& Board(int player) { return scoreBoards.at(static_cast<size_t>(player)); }
    float time = 0; // of the blinking colours
};

#pragma once

#include "display/boards/SeatBoards.h"
#include "play/display/SnookerScoreBoard.h"

// Both players of a frame of snooker at the upper edge: points, the turn's clock, and the break in progress.
class SnookerScoreBoard : public SeatBoards, public MatchDisplay::SnookerScoreBoard {
public:
    FIELDS(SnookerScoreBoard, SeatBoards)

    void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
              const MatchDisplay::Profile& profile1, const MatchDisplay::Profile& profile2,
              bool hideRank2) override;
    void SetPlayerBreak(int player, const PlayerBreak& visit) override;
    void HidePlayerBreak() override;

private:
    void ShowSeries(bool show) const;
};

#pragma once

#include "display/balls/SnookerBallContainer.h"
#include "rules/snooker/TableScoreList.h"

#include <array>
#include <string>

// Says in a few words that a frame of snooker is about to be decided, or is.
struct FrameVerdict {
    // Of the player at the table. `names` are those of two people at one device, else empty.
    using Names = std::array<std::string, 2>;
    static std::string ForPots(const std::vector<SnookerBallDisplay::BallSetting>& needed, int player,
                               const Names& names);
    // The same, unless pots alone can't turn the frame any more.
    static std::string ForLead(int lead, int left, const std::vector<SnookerBallDisplay::BallSetting>& needed,
                               int player, const Names& names);

    const TableScoreList& left; // what the player at the table can still score
    int redsScore = 0;          // the same with a red on
    std::array<int, 2> scores{};
    int player = 0;
    int snookersToWin = 0; // so many make the frame hopeless; at least one
    Names names{};

    std::string Text() const; // nothing while all is open

private:
    int SnookersNeeded() const;
    int PotsToOvertake() const;
    int PotsToWin() const;

    int Own() const { return scores[static_cast<size_t>(player)]; }
    int Other() const { return scores[static_cast<size_t>(1 - player)]; }
    int Lead() const { return Own() - Other(); }
    int Hopeless() const { return snookersToWin > 1 ? snookersToWin : 1; }
};

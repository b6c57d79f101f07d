/*
 * Turns scores and the points left into a short verdict on a snooker frame. ForPots and ForLead
 * work from given values alone, while Text uses the fields: it first asks how many snookers the
 * side behind needs, then how many pots settle the frame. An empty string means that there is
 * nothing to announce. Player 0 is addressed as "you" where no names are given.
 */
#include "display/boards/FrameVerdict.h"

#include "foundation/localisation/L10NString.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr int smallestFoul = 4;

// Rounds up for both signs, since division already cuts negative values towards zero: 9 by 4 gives
// 3, and -9 by 4 gives -2.
int DivideUp(int amount, int by) { return amount > 0 ? (amount + by - 1) / by : amount / by; }

std::string Marked(const char* text) { return "[FFFF00]" + L10N(text).ToTitle().ToString() + "[-]"; }

std::string CountedPots(int count) {
    const L10NString text =
        Loc::StrPlural("[FFFF00]{0}[-] pot to win", count, "[FFFF00]{0}[-] pots to win").ToTitle();
    return Loc::Format(text, count).ToString();
}

std::string Snookers(const char* text, int count) {
    return Loc::Format(L10N(text).ToTitle(), std::max(1, count)).ToString();
}

} // namespace

std::string FrameVerdict::ForPots(const std::vector<SnookerBallDisplay::BallSetting>& needed, int player,
                                  const Names& names) {
    int pots = 0;
    for (const auto& ball : needed)
        pots += ball.count;
    if (const std::string& behind = names[static_cast<size_t>(1 - player)]; pots <= 0 && !behind.empty())
        return Loc::Format(L10N("{0} needs snookers").ToTitle(), behind).ToString();
    // No pots needed means that the given player has won on points, so the text is about the other
    // one.
    if (pots <= 0)
        return L10N(player == 0 ? "opponent needs snookers" : "you need snookers").ToTitle().ToString();
    return pots == 1 ? Marked("win shot") : pots == 2 ? CountedPots(pots) : std::string();
}

std::string FrameVerdict::ForLead(int lead, int left,
                                  const std::vector<SnookerBallDisplay::BallSetting>& needed, int player,
                                  const Names& names) {
    const bool isDrawPossible = std::abs(lead) == left && left > 0; // by all of it
    if (isDrawPossible && (lead < 0 || needed.empty())) return {};
    // The frame is out of reach, so the leader is passed on with no pots needed. A lead of -30
    // with 27 left makes the opponent the leader, and player 0 reads "you need snookers".
    if (std::abs(lead) > left) return ForPots({}, lead > 0 ? player : 1 - player, names);
    return ForPots(needed, player, names);
}

std::string FrameVerdict::Text() const {
    const int snookers = SnookersNeeded();
    const bool isFirstAhead = scores[0] >= scores[1];
    // Clearing the table would only draw level, so neither side is said to need snookers.
    if (Lead() < 0 && -Lead() == left.TotalLeftOnTable()) return {};
    const std::string& behind = names[isFirstAhead ? 1 : 0];
    if (snookers >= 1 && !behind.empty())
        return Loc::Format(L10N("{0} needs {1} snookers").ToTitle(), behind, snookers).ToString();
    // Comes before the milder wording below, because too many snookers, or no chance to lay one,
    // counts as a lost frame.
    if (snookers >= Hopeless() || (snookers >= 1 && !left.isSnookeringPossible()))
        return Snookers(isFirstAhead ? "you won, opponent needs {0} snookers"
                                     : "opponent won, you need {0} snookers",
                        snookers);
    if (snookers >= 1 && (!isFirstAhead || player == 1))
        return Snookers(isFirstAhead ? "opponent needs {0} snookers" : "you need {0} snookers", snookers);
    const int pots = PotsToWin();
    if (snookers >= 1) return pots > 1 ? CountedPots(pots) : Marked("win shot");
    const int overtaking = PotsToOvertake();
    if (overtaking < 2) return Marked(pots >= 2 ? "snookers required shot" : "win shot");
    if (pots <= 1) return Marked("win shot");
    return overtaking <= 3 ? CountedPots(pots) : std::string();
}

int FrameVerdict::SnookersNeeded() const {
    // Only a lead beyond the points left gives a positive result. A lead of 40 against 27 leaves
    // 13 to make up, which is four snookers at 4 points each.
    const int missing = std::abs(Lead()) - (Lead() >= 1 ? redsScore : left.TotalLeftOnTable());
    return DivideUp(missing, left.SnookeredScore());
}

int FrameVerdict::PotsToOvertake() const {
    int pots = 0, running = Own();
    for (const auto& pot : left.scoreList) {
        pots++;
        running += pot.score;
        // From 50 against 45, a pot of 5 that leaves 13 gives 55 against 58; a further 6 that
        // leaves 7 gives 61 against 52, so the answer is 2. If no pot suffices, the whole list is
        // counted.
        if (running > Other() + pot.opponentLeftOnTable) break;
    }
    return pots;
}

int FrameVerdict::PotsToWin() const {
    const int count = static_cast<int>(left.scoreList.size());
    int pots = 0, running = Own();
    for (const auto& pot : left.scoreList) {
        running += pot.score;
        pots++;
        const int margin = running - (Other() + pot.opponentLeftOnTable);
        // A bare lead is enough only once at most one pot remains in the list.
        if (margin > 0 && pots > count - 2) break;
        // Earlier than that, the lead must cost the opponent a hopeless number of snookers: a
        // margin of 9 at 4 points each takes three. A margin of 0 or less can't stop the count, as
        // Hopeless is at least 1.
        if (DivideUp(margin, std::max(smallestFoul, pot.snookersScore)) >= Hopeless()) break;
    }
    return pots;
}

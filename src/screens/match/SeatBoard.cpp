/*
 * Writes the values of one seat to its linked widgets. The rank is kept in two labels with the
 * same text, and the timeout and break methods decide which of them is seen.
 */
#include "screens/match/SeatBoard.h"

#include "screens/match/PlayerBreakDisplay.h"
#include "screens/match/PottedBallsDisplay.h"
#include "ui/tools/UITools.h"

void SeatBoard::Init(const std::string& name, int score) {
    // Has to be set before SetScore, which adds it: after a start of 20, a score of 0 shows 20 and
    // a score of 7 shows 27.
    originalScore = score;
    UITools::ChangeText(nameLabel, name);
    SetScore(0);
    SetRank("");
    SetPlayerBreakActive(false);
}

void SeatBoard::SetScore(int score) const { UITools::ChangeText(scoreLabel, score + originalScore); }

void SeatBoard::SetRank(const std::string& rank) const {
    UITools::ChangeText(rankLabel, rank);
    UITools::ChangeText(rankLabelActive, rank);
}

// Who has chosen no picture keeps the one of his side.
void SeatBoard::SetAvatar(const MatchDisplay::Avatar& avatar) const {
    if (!avatar.spriteName.empty()) UITools::ChangeSprite(avatarDisplay, avatar.spriteName);
}

void SeatBoard::SetFill(float fill, const std::string& text, Color color) const {
    UITools::SetFill(fillSprite, fill);
    UITools::SetColor(fillSprite, color);
    UITools::ChangeText(timeoutLabel, text);
    UITools::SetActive(timeoutContainer, text != "Inf"); // whoever has all the time needs no number
}

void SeatBoard::SetTimeoutActive(bool active) const {
    UITools::SetActive(timeoutContainer, active);
    // While a break is on display, its own rank label has to stay.
    if (active || (playerBreakDisplay && playerBreakDisplay->isActive)) return;
    UITools::SetActive(rankLabel, true);
    UITools::SetActive(rankLabelActive, false);
}

void SeatBoard::SetPlayerBreakActive(bool active) const {
    if (!playerBreakDisplay) return;
    playerBreakDisplay->SetActive(active);
    // Switching the break off leaves the rank labels as they are; SetTimeoutActive(false) brings
    // the normal one back.
    if (!active) return;
    UITools::SetActive(rankLabel, false);
    UITools::SetActive(rankLabelActive, true);
}

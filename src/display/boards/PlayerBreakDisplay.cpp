/*
 * Turns the visit in progress into counted kinds of balls and shows them with the points of the
 * break. Show gathers the balls anew through BallsOf, fits the row to them and ends in SetActive,
 * which swaps the break with whatever stands in its place.
 */
#include "display/boards/PlayerBreakDisplay.h"

#include "foundation/localisation/L10NString.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(PlayerBreakDisplay)

std::vector<SnookerBallDisplay::BallSetting> PlayerBreakDisplay::BallsOf(const PlayerBreak& visit) {
    std::vector<SnookerBallDisplay::BallSetting> balls;
    if (visit.isFoul) return balls;
    for (const PlayerTurn& turn : visit.turns)
        for (const PoolBallType type : turn.pottedBallType) {
            // A kind keeps its place and later pots only raise its count: A, B, A gives B once,
            // then A twice.
            const auto known = std::ranges::find(balls, type, &SnookerBallDisplay::BallSetting::ballType);
            if (known == balls.end())
                balls.insert(balls.begin(), {type, 1});
            else
                known->count++;
        }
    return balls;
}

void PlayerBreakDisplay::Show(const PlayerBreak& visit) {
    ballSettings = BallsOf(visit);
    const bool isWorthIt = ballSettings.size() >= 2;
    if (ballContainer) {
        Widget& row = *ballContainer->container; // as wide as its balls
        // At least one ball wide, even when a foul has left the list empty.
        row.SetSize(static_cast<int>(ballContainer->ballTemplate->Width()) *
                        std::max(1, static_cast<int>(ballSettings.size())),
                    row.Height());
        ballContainer->Show(ballSettings);
    }
    if (isWorthIt)
        UITools::ChangeText(
            scoreLabel, Loc::Format(L10N("break: [FFFF00]{0}[-]").ToTitle(), visit.BreakScore()).ToString());
    SetActive(isWorthIt);
}

void PlayerBreakDisplay::SetActive(bool active) {
    isActive = active;
    UITools::SetActive(background, active);
    UITools::SetActive(insteadOf, !active);
}

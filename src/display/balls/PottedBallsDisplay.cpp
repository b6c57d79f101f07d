/*
 * Switches prepared objects on and off to show which balls are gone. SetActive resets the display
 * to its open state, SetBallsType or ShowInOrder then replaces the open part, and Show updates
 * each entry from the balls on the table.
 */
#include "display/balls/PottedBallsDisplay.h"

#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(PottedBallsDisplay)

void PottedBallsDisplay::ShowBall::SetPotted(bool isPotted) const {
    UITools::SetActive(showOnTable, isPotted);
    UITools::SetActive(showPotted, !isPotted);
}

void PottedBallsDisplay::SetActive(bool isActive) {
    UITools::SetActive(stripesDisplay, false);
    UITools::SetActive(solidsDisplay, false);
    UITools::SetActive(inOrderDisplay, false);
    UITools::SetActive(openDisplay, isActive);
    UITools::SetActive(display, isActive);
    for (const ShowBall& ball : showBalls)
        ball.SetPotted(false);
}

void PottedBallsDisplay::SetBallsType(PoolBallType group) {
    // Other types leave the open display in place.
    if (group != PoolBallType::Solids && group != PoolBallType::Stripes) return;
    UITools::SetActive(openDisplay, false);
    UITools::SetActive(solidsDisplay, group == PoolBallType::Solids);
    UITools::SetActive(stripesDisplay, group == PoolBallType::Stripes);
}

void PottedBallsDisplay::ShowInOrder() {
    UITools::SetActive(openDisplay, false);
    UITools::SetActive(inOrderDisplay, true);
}

void PottedBallsDisplay::Show(const PoolBalls& onTheTable, const PoolBall& potted) {
    for (const ShowBall& ball : showBalls) {
        const bool isThere = std::ranges::any_of(
            onTheTable, [&](const Ref<PoolBall>& each) { return each->myType == ball.type; });
        // The potted ball counts as gone even while the table still lists it: with 1, 2 and 8
        // there and 2 just potted, only 1 and 8 remain to pot.
        ball.SetPotted(!isThere || ball.type == potted.myType);
    }
}

#pragma once

#include "play/BallPocketState.h"
#include "play/turns/ContinueFromPointOption.h"

#include <memory>
#include <vector>

struct HitInfo;

// What came of a shot that was simulated: by an opponent who tries it out, or before it is shown.
struct SimResult {
    struct FilterResult {
        bool isPassed = false;
    };

    // The shot.
    float angle = 0; // degrees
    float normalizedPower = 0;
    Vector3 spin;
    Vector3 cuePos;
    BestPoolBallResult ballPocketState; // what it was made for

    // What the rules made of it.
    std::shared_ptr<HitInfo> hitInfo; // its stateAtStart is the table at rest afterwards
    bool isFoul = false;
    bool isBallInHand = false;
    bool isAnyBallPotted = false;
    bool isNominated = false; // it gave out the groups
    ContinueFromPointOption continueOption = ContinueFromPointOption::ReBreak;
    bool IsWonBy(int seat) const {
        return continueOption == (seat == 0 ? ContinueFromPointOption::Win : ContinueFromPointOption::Lose);
    }
    bool hitNominatedPocket = false;
    bool isLuck = false; // by cushions far from the pocket

    // The table that it leaves to the next player.
    bool isSnookered = false;
    int availableBalls = 0;
    int pottableBalls = 0;
    BestPoolBallResult nextBallPocketState; // the easiest pot
    float chanceToMiss = 0;                 // 2 without one

    std::vector<FilterResult> filterResults; // one for each of the opponent's shotFiltersOptions
};

#pragma once

#include "play/BallPocketState.h"
#include "play/ContinueFromPointOption.h"
#include "play/Rules.h"

#include <memory>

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
    Vector3 objectPos;
    BestPoolBallResult ballPocketState; // what it was made for

    // What the rules made of it.
    std::shared_ptr<HitInfo> hitInfo; // its stateAtStart is the table at rest afterwards
    std::shared_ptr<HitInfo> currentHit;
    bool isFoul = false;
    bool isBallInHand = false;
    FoulRuleType foulType = FoulRuleType::ScratchFoul;
    bool isAnyBallPotted = false;
    bool isNominated = false; // it gave out the groups
    ContinueFromPointOption continueOption = ContinueFromPointOption::ReBreak;
    bool isWon = false;
    bool hitNominatedPocket = false;
    bool isLuck = false;

    // The table that it leaves to the next player.
    bool isSnookered = false;
    bool isNextBallOn = false;
    int availableBalls = 0;
    int pottableBalls = 0;
    BestPoolBallResult nextBallPocketState; // the easiest pot
    float chanceToMiss = 0;                 // 2 without one

    // For whoever compares shots.
    int index = 0;
    int cueHitBalls = 0;
    int movedBalls = 0;
    float score = 0;
    float planningScore = 0;
    float minPower = 0;
    std::vector<FilterResult> filterResults;
};

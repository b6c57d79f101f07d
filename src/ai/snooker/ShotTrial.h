#pragma once

#include "ai/PracticeTable.h"
#include "ai/snooker/PotDifficulty.h"
#include "engine/core/Routine.h"
#include "play/shots/HitInfo.h"
#include "rules/framework/TableStateCheck.h"

// What came of a strike that was only tried.
struct SymResult {
    float angle = 0, normalizedPower = 0;
    Vector3 spin;
    Vector3 objectPos, cuePos; // where the ball that was hit first, and the cue ball, come to rest
    bool isFoul = false;
    bool isAnyBallPotted = false;
    bool isNextBallOn = false; // whoever plays next can pot something, or nothing is left
    int cueHitBalls = 0;
    const PoolBall* firstBall = nullptr;
    BestPoolBallResult ballPocketState; // the best pot of whoever plays next
    float score = 0;
    float minPower = 0;
};

// Tries strikes and has them judged by the rules of the match.
class ShotTrial {
public:
    // The table and the visit as they are now.
    void Begin(PoolMatch& playedMatch, const PotDifficulty& potDifficulty);
    // Ends within the frame unless the balls roll for long: then it hands the frame back in between.
    Routine Try(KoruPhysics::MotionParams motion, SymResult& result);

    // Of the strike that was tried last.
    struct LipsAndSides {
        int lips = 0, sides = 0; // of pockets; and other cushions
    };
    LipsAndSides GetLipsAndSides(const PoolBall* ball);

private:
    void Judge(SymResult& result);
    bool IsFoul();
    PoolBalls BallsToReturn();
    HitInfo& PrepareNextHit(bool playsOn);
    void FindNextPot(HitInfo& nextHit, SymResult& result);

    Ref<PoolMatch> match;
    PotDifficulty difficulty;
    PracticeTable table{1.0f / 6, 0.003};
    std::shared_ptr<HitInfo> currentHit, nextHit;
    TableStateCheck tableStateCheck;
    PoolBalls availableBalls;
};

#pragma once

#include "ai/snooker/PotDifficulty.h"
#include "engine/core/Routine.h"
#include "physics/WorldCopy.h"
#include "play/HitInfo.h"
#include "rules/framework/TableStateCheck.h"

// What came of a strike that was only tried.
struct SymResult {
    float angle = 0, normalizedPower = 0;
    Vector3 spin;
    Vector3 objectPos, cuePos; // where the ball that was hit first, and the cue ball, come to rest
    bool isFoul = false;
    bool isAnyBallPotted = false;
    bool isNextBallOn = false; // whoever plays next can pot something, or nothing is left
    int cueHitBalls = 0, movedBalls = 0;
    const PoolBall* firstBall = nullptr;
    BestPoolBallResult ballPocketState; // the best pot of whoever plays next
    float score = 0;
    float minPower = 0;
};

// A table of its own, on which an opponent tries strikes and has them judged by the rules of the match.
class ShotTrial {
public:
    ShotTrial();
    ShotTrial(const ShotTrial&) = delete;
    ShotTrial& operator=(const ShotTrial&) = delete;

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
    Routine Symulate();
    void Judge(SymResult& result);
    void SymulateOnCollision(KoruPhysics::Collision& collision);
    bool isAnyBallMoving() const;
    bool IsFoul();
    PoolBalls BallsToReturn();
    HitInfo& PrepareNextHit(bool playsOn);
    void FindNextPot(HitInfo& nextHit, SymResult& result);

    Ref<PoolMatch> match;
    PotDifficulty difficulty;
    KoruPhysics::WorldCopy copy;
    KoruPhysics::PhysicsBody* cueBall = nullptr;
    std::shared_ptr<HitInfo> currentHit, nextHit;
    TableStateCheck tableStateCheck;
    PoolBalls availableBalls;
};

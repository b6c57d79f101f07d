#pragma once

#include "ai/FrameBudget.h"
#include "physics/WorldCopy.h"

class PoolBall;
struct HitInfo;

// A table of its own, on which an opponent tries strikes while the match goes on. What happens there is
// written into a book that the rules of the match can judge.
class PracticeTable {
public:
    PracticeTable(float stepSeconds, double secondsPerFrame);
    PracticeTable(const PracticeTable&) = delete;
    PracticeTable& operator=(const PracticeTable&) = delete;

    void CopyFrom(const KoruPhysics::PhysicsWorld& world) { copy.CopyFrom(world); }
    KoruPhysics::PhysicsWorld& World() { return copy.world; }
    const KoruPhysics::PhysicsWorld& World() const { return copy.world; }
    KoruPhysics::PhysicsBody* BodyOf(const PoolBall& ball) const; // none for a ball that was out of play
    bool IsInPlay(const PoolBall& ball) const { return copy.world.ContainsBody(BodyOf(ball)); }

    // All balls lie as they were copied, but for the struck one.
    void Strike(const PoolBall& ball, Vector3 place, const KoruPhysics::MotionParams& motion, HitInfo& book);
    // Lets the balls roll until all rest: then false. True when the time of this frame is up before; go on in
    // the next.
    bool Roll();

    FrameBudget budget;

private:
    bool IsAnyBallMoving() const;
    void OnCollision(KoruPhysics::Collision& collision);

    KoruPhysics::WorldCopy copy;
    HitInfo* hit = nullptr; // of the strike that rolls
    float step, time = 0;   // seconds
};

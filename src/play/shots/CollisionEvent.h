#pragma once

#include "physics/Collision.h"
#include "play/PoolBallType.h"

// One thing that happened in a shot.
struct CollisionEvent {
    enum class Type { BallHitBall, BallPotted, BallHitSide, BallHitByCue };

    bool isFoul = false; // the shot was a foul as far as this event
    Type type = Type::BallHitBall;
    Ref<PoolBall> ball1, ball2;                     // only ball on ball has a second
    KoruPhysics::PhysicsBody* pot = nullptr;        // the pocket of a potted ball
    KoruPhysics::PhysicsBody* staticBody = nullptr; // the cushion
    KoruPhysics::Collision collision;
    int index = 0;
    float time = 0;          // seconds since the strike
    bool isEscape = false;   // the ball got away from this cushion
    PoolBalls frozenRemoved; // balls that thawed here

    bool IsInvolvingBall(const PoolBall* ball) const { return ball && (ball1 == ball || ball2 == ball); }
    PoolBall* GetOtherBall(const PoolBall* ball) const { return ball1 == ball ? ball2.Get() : ball1.Get(); }
};

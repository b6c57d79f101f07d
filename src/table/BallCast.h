#pragma once

#include "physics/PhysicsWorld.h"

// What a ball would meet if it went straight on. Answers are good until the next cast in the same world.

struct BallCast {
    Ray ray;
    float radius = 0, distance = 0;
};

// `ball` gives its material; it may stand in the world itself, and is then among what is met.
const KoruPhysics::KoruBetterList<KoruPhysics::Collision>&
GetAllCollisions(const BallCast& cast, const KoruPhysics::PhysicsBody& ball,
                 KoruPhysics::PhysicsWorld& world);
// The nearest, apart from the ball itself; none on a free way.
const KoruPhysics::Collision* GetFirstCollision(const BallCast& cast, const KoruPhysics::PhysicsBody& ball,
                                                KoruPhysics::PhysicsWorld& world);

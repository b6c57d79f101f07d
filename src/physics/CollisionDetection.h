#pragma once

#include "physics/Collision.h"

namespace KoruPhysics {

// A body and where it would be at the end of the movement being tested, if nothing were in its way.
struct ColliderBody {
    PhysicsBody* body = nullptr;
    Transform nextTransform;

    AABBBounds bounds() const { return body->shape->GetBounds(body->currentTransform, nextTransform); }
};

// Do two bodies touch on their way, and when? Swept, so that nothing passes through anything between two
// steps. Only the table plane counts: balls are discs, cushions are segments.
namespace CollisionDetection {

using KoruPhysics::AABBBounds;

// Tests balls against balls, lines and chains of lines; other pairs never touch. The record is written on a
// hit only. A given (line, ball) comes back exchanged as (ball, line).
bool TryGetCollision(ColliderBody& body1, ColliderBody& body2, Collision& collision);

// What the engine had to look at; for whoever tunes it.
struct CollisionStats {
    int ballBallCheck = 0, ballLineCheck = 0;
    int ballBallAABBFail = 0, ballLineAABBFail = 0;
    int sweepItems = 0, sweepChecks = 0, sortIterations = 0,
        sweepPotentialCollisions = 0; // of the last sweep

    void Clear() {
        const int sorted = sortIterations;
        *this = {};
        sortIterations = sorted;
    }
};
inline thread_local CollisionStats stats;

} // namespace CollisionDetection

} // namespace KoruPhysics

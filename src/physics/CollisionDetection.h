#pragma once

#include "physics/Collision.h"

namespace KoruPhysics {

// A body on a straight way through the movement being tested.
struct ColliderBody {
    PhysicsBody* body = nullptr;
    float deltaTime = 0; // how long it moves on
    Vector3 nextPosition;
    AABBBounds bounds; // of the whole way

    ColliderBody() = default;
    ColliderBody(PhysicsBody& moving, float time) : body(&moving) { MoveFor(time); }

    void MoveFor(float time) {
        deltaTime = time;
        nextPosition = body->myMotion.velocity * time + body->currentTransform.position;
        const Shape& shape = *body->shape;
        bounds = shape.kind == Shape::Kind::Sphere // most are, and are asked in every step
                     ? static_cast<const SphereShape&>(shape).SphereShape::GetBounds(body->currentTransform,
                                                                                     nextPosition)
                     : shape.GetBounds(body->currentTransform, nextPosition);
    }
};

// Do two bodies touch on their way, and when? Swept, so that nothing passes through anything between two
// steps. Only the table plane counts: balls are discs, cushions are segments.
namespace CollisionDetection {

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

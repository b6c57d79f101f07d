/*
 * Sweeps a sphere along a ray through the physics world and reports everything it meets, or just
 * the earliest hit that doesn't involve the ball itself.
 */
#include "table/BallCast.h"

using KoruPhysics::Collision;
using KoruPhysics::PhysicsBody;
using KoruPhysics::PhysicsWorld;

const KoruPhysics::KoruBetterList<Collision>& GetAllCollisions(const BallCast& cast, const PhysicsBody& ball,
                                                               PhysicsWorld& world) {
    return world.SphereCastAll({.ray = cast.ray,
                                .maxDistance = cast.distance,
                                .radius = cast.radius,
                                .definitions = ball.physicsDefinitions});
}

const Collision* GetFirstCollision(const BallCast& cast, const PhysicsBody& ball, PhysicsWorld& world) {
    const Collision* first = nullptr;
    // The whole list is searched, so its order doesn't matter; of two hits at the same time the
    // earlier in the list stays.
    for (const Collision& collision : GetAllCollisions(cast, ball, world))
        if (!collision.ContainsBody(&ball) && (!first || collision.timeOfImpact < first->timeOfImpact))
            first = &collision;
    return first;
}

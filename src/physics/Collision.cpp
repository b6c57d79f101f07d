/*
 * Records how two bodies arrive at a collision and passes the record to the resolver its version
 * selects; the bodies themselves change only in ResolveCollisionAndApply.
 */
#include "physics/Collision.h"

#include "physics/CollisionResolution.h"

namespace KoruPhysics {

void Collision::SetMotionsBeforeCollisions() {
    for (CollidingBody* side : {&body1, &body2})
        if (side->body) side->motionBeforeCollision = side->body->myMotion;
}

void Collision::ResolveCollision() {
    // Version 0 starts from the bodies' current motion, version 1 from the recorded one.
    if (resolverVersion == 0) CollisionResolution::ResolveCollision3(*this);
    if (resolverVersion == 1) CollisionResolution::ResolveCollision5(*this);
}

void Collision::ResolveCollisionAndApply() {
    if (resolverVersion != 0 && resolverVersion != 1) return; // nobody worked out where they go
    ResolveCollision();
    body1.ApplyResolution();
    body2.ApplyResolution();
}

} // namespace KoruPhysics

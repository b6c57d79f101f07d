#pragma once

#include "physics/Collision.h"

namespace KoruPhysics {

// How two bodies leave a collision: the bounce along the line of centres, the spin a cushion gives because it
// meets the ball above its centre, and the friction between the surfaces, which throws balls aside and passes
// spin on. Only the resolution fields of the record change.
namespace CollisionResolution {

// Friction sideways and top spin apart, from the motion the bodies have now.
void ResolveCollision3(Collision& collision);
// Friction along the direction of sliding, from the motion the bodies had when the collision was found.
void ResolveCollision5(Collision& collision);

} // namespace CollisionResolution

} // namespace KoruPhysics

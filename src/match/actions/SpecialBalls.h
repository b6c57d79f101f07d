#pragma once

#include "play/PoolBallType.h"

class PoolMatch;

namespace KoruPhysics {
struct Collision;
}

// Balls of the challenges that do something of their own when another ball touches them. The collision is
// then canceled.
namespace SpecialBalls {

// Frozen balls stop whatever hits them, once: they thaw and are added to the list.
void TryFrozen(KoruPhysics::Collision& collision, PoolBalls& thawed);
// Bombs leave the table and push the balls around them away.
void TryBomb(PoolMatch& match, KoruPhysics::Collision& collision);
void ApplyBomb(PoolMatch& match, PoolBall& bomb);

} // namespace SpecialBalls

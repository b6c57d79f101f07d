#pragma once

#include "base/Vector.h"
#include "play/PoolBallType.h"

namespace KoruPhysics {
class PhysicsBody;
class PhysicsWorld;
} // namespace KoruPhysics

// Whether a ball of this radius would lie on one of the balls in play, apart from `ball` and `body`.
bool IsPositionTouchingABall(Vector3 position, float radius, const PoolBalls& balls, const PoolBall* ball,
                             const KoruPhysics::PhysicsBody* body = nullptr);

// The desired place when it is free; otherwise a free one close by, where the ball touches what is in the
// way. It looks in so many directions.
Vector3 PlaceBallPosition(Vector3 desired, PoolBall& ball, KoruPhysics::PhysicsWorld& world,
                          const PoolBalls& balls, int divisionsCount);

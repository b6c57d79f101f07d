#pragma once

#include "base/Vector.h"
#include "play/PoolBallType.h"

class PoolMatch;

// Lays the balls of a match that begins.
namespace MatchBalls {

Vector3 SpotOf(const PoolMatch& match, PoolBallType type); // at the height of the balls
void PlaceCueBall(PoolMatch& match, Vector3 place);
PoolBall& Add(PoolMatch& match, PoolBallType type, Vector3 place);

// Racked balls come to touch: each gets a small push in its own direction, and all roll to rest.
void Settle(PoolMatch& match, float speed);

} // namespace MatchBalls

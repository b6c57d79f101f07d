#pragma once

#include "base/Vector.h"
#include "play/PoolBallType.h"

class PoolMatch;
struct Challenge;
namespace KoruPhysics {
struct Collision;
}

// Lays balls on the table of a match.
namespace MatchBalls {

Vector3 SpotOf(const PoolMatch& match, PoolBallType type); // at the height of the balls
void PlaceCueBall(PoolMatch& match, Vector3 place);
PoolBall& Add(PoolMatch& match, PoolBallType type, Vector3 place, float scale = 1);
void LayChallenge(PoolMatch& match, const Challenge& challenge); // as an attempt begins
void PutInGame(PoolMatch& match, PoolBall& ball, Vector3 place); // at rest, out of a pocket if need be
void PutBack(PoolMatch& match, PoolBall& ball, Vector3 place);   // one that was potted, as by a hand

// Off the table and down, to be seen until it lies below.
void DropIntoPocket(PoolMatch& match, PoolBall& ball, Vector3 direction);
void DropPotted(PoolMatch& match, KoruPhysics::Collision& collision); // as far as it is with a pocket

// Racked balls come to touch: each gets a small push in its own direction, and all roll to rest.
void Settle(PoolMatch& match, float speed);

} // namespace MatchBalls

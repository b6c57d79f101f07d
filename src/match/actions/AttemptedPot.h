#pragma once

#include "physics/Collision.h"
#include "table/BallTable.h"

class PoolBall;
class PoolMatch;
struct CollisionEvent;
struct HitInfo;

// What the player has tried: the first ball that the shot touched, and where that sent it.
struct AttemptedPot {
    PoolBall* ball = nullptr; // none: no ball was touched
    const TablePocket* pocket = nullptr;
    const CollisionEvent* contact = nullptr;
    KoruPhysics::Collision resolved; // the contact, with both motions after it

    AttemptedPot(const HitInfo& hit, const PoolMatch& match);
};

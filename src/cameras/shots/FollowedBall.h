#pragma once

#include "base/Vector.h"

class DramaticShotCameraManager;
class PoolBall;
struct CollisionEvent;
struct HitInfo;

// The ball that a slow-motion camera watches: the first one to be hit, or the struck one that hits it.
struct FollowedBall {
    const PoolBall* ball = nullptr;
    const PoolBall* struckBall = nullptr;
    float hitTime = 0;
    Vector3 hitPosition, struckBallHitPosition, wayAfterHit;
    const CollisionEvent* pot = nullptr; // none: it stays on the table
    Vector3 potPosition;

    // Whether the shot begins with such a hit.
    bool Find(const HitInfo& hitInfo, const PoolBall& struck, bool isStruckFollowed = false);
    // Until the hit as if it came along with the struck ball. It has dropped after this part of the pot's
    // time.
    Vector3 PositionAt(const DramaticShotCameraManager& shot, float time, float potPart = 1) const;
};

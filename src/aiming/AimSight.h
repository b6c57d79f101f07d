#pragma once

#include "engine/core/Ref.h"
#include "physics/Collision.h"

class PoolBall;
class PoolPlayerBase;

// The middle of a ball now. The physics itself knows no heights.
Vector3 CentreOf(const PoolBall& ball);

// What lies in the way of the struck ball, and where both balls would go from there.
class AimSight {
public:
    AimSight(const PoolPlayerBase& player, float aimAngle);

    enum class Target {
        None,
        Ball,
        Rail // counts only for who is snookered, or replays a miss
    };

    Vector3 origin, direction;
    KoruPhysics::Collision contact; // resolved
    Target target = Target::None;
    PoolBall* ball = nullptr; // the one that is hit

    bool isColliding() const { return contact.isColliding; }
    // On the ground: the struck ball at the contact, and what it hits.
    Vector3 ghost, object;
    float distance = 0; // to the ghost
    // After the contact.
    Vector3 cueDirection, objectDirection;
    float cueSpeed = 0, objectSpeed = 0;
    float radius = 0; // of the struck ball

    Vector3 At(float length) const { return origin + direction * length; }
    // Degrees between the aim and the way of the hit ball.
    float CutAngle() const;
    // The faster a ball leaves compared to the other, the longer its line.
    float CueLineLength(float longest) const;
    float ObjectLineLength(float longest) const;
};

#pragma once

#include "physics/PhysicsWorld.h"
#include "play/PoolBallType.h"

// A ball that a straight strike reaches first.
struct HittableBall {
    Ref<PoolBall> ball;
    Vector3 direction;
    float angle = 0;  // degrees, 0 to 360: 0 is +z, 90 is -x
    float offset = 0; // beside the middle of the ball, in radii
    KoruPhysics::Collision collision;
};

// Tries each ball at each offset, so that one may appear several times.
std::vector<HittableBall> FindHittableBalls(const PoolBalls& balls, const std::vector<float>& offsets,
                                            const PoolBall& cueBall, Vector3 cuePosition,
                                            KoruPhysics::PhysicsWorld& world);

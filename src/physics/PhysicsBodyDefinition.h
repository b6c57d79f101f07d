#pragma once

#include "base/Vector.h"

namespace KoruPhysics {

// The material of a ball, a cushion or the cloth. Where two meet, each value comes from the one with the
// higher priority for it; on a tie from the second.
class PhysicsBodyDefinition {
public:
    float dynamicFrictionCoefficient = 0; // sliding
    float rollingFrictionCoefficient = 0; // of the cloth: rolling resistance
    float restitutionCoefficient = 0;     // how much of the closing speed comes back
    float dynamicFrictionPriority = 0;
    float coefficientOfRestitutionPriority = 0;
    float rotationAroundYAxisDragDeceleration = 10;       // how fast side spin dies, rad/s per second
    float maxFractionOfOriginallyDirectedSpinLeft = 1;    // carried along, read by nothing
    int radiusFractionAboveCentreOfCollisionPriority = 0; // carried along, read by nothing
    bool applyThrow = false;                 // friction between balls also pushes this one sideways
    bool useHeightOffsetInCollision = false; // of a cushion: it meets the ball above its centre
    // That height as a fraction of the ball's radius. Above 0.3 a lively cushion gives back more than it
    // takes, and a ball may run between two of them for ever.
    float heightOffsetRadiusFactor = 0.4f;
    bool useVelocityFriction = false; // friction falls with the speed of the hit:
    Vector3 frictionCoefficients;     // x + y * e^(-z * speed)

    float FrictionForVelocity(float speed) const;

    static float Restitution(const PhysicsBodyDefinition& a, const PhysicsBodyDefinition& b) {
        return a.coefficientOfRestitutionPriority > b.coefficientOfRestitutionPriority
                   ? a.restitutionCoefficient
                   : b.restitutionCoefficient;
    }
    static float DynamicFriction(const PhysicsBodyDefinition& a, const PhysicsBodyDefinition& b,
                                 float speed) {
        return (a.dynamicFrictionPriority > b.dynamicFrictionPriority ? a : b).FrictionForVelocity(speed);
    }
};

} // namespace KoruPhysics

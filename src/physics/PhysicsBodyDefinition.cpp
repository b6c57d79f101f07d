#include "physics/PhysicsBodyDefinition.h"

#include "base/ExactMaths.h"

namespace KoruPhysics {

float PhysicsBodyDefinition::FrictionForVelocity(float speed) const {
    if (!useVelocityFriction) return dynamicFrictionCoefficient;
    const Vector3 c = frictionCoefficients;
    return c.x + c.y * Exact::Pow(2.7182817f, -(std::fabs(speed) * c.z));
}

} // namespace KoruPhysics

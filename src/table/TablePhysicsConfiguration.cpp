/*
 * Chooses the physical values of a table and writes them into a physics world. The cloth goes into
 * the world's floor definition, everything else into the material of each body, which is told
 * apart by its tag or by the PoolBall it carries. Bodies must be in the world before ApplyToWorld
 * runs, or be given to ApplyToBody themselves.
 */
#include "table/TablePhysicsConfiguration.h"

#include "physics/PhysicsWorld.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(TablePhysicsConfiguration)

const TablePhysics& TablePhysicsConfiguration::GetTableConfiguration(int index) const {
    // Static, because the caller gets a reference that must outlive this call.
    static const TableConfiguration plain;
    if (tableConfigurations.empty()) {
        Log::Error("No table physics: balls will neither slow down nor bounce");
        return plain;
    }
    const int last = static_cast<int>(tableConfigurations.size()) - 1;
    // With three entries, index 7 gives the last and -1 the first.
    return tableConfigurations[static_cast<size_t>(std::clamp(index, 0, last))];
}

void TablePhysics::ApplyToWorld(KoruPhysics::PhysicsWorld& world) const {
    world.breakStiffnessPower = breakStiffnessPower;
    world.resolverVersion = resolverVersion;
    world.totalStepsInForceResolution = totalStepsInForceResolution;
    world.useImprovedMultiBodyResolution = useImprovedMultiBodyResolution;
    world.updateAngularVelocityInMultiBodyResolution = updateAngularVelocityInMultiBodyResolution;
    KoruPhysics::PhysicsBodyDefinition& cloth = world.worldConstants->floorPhysicsDefinitions;
    cloth.dynamicFrictionCoefficient = clothStickiness.realValue();
    cloth.rollingFrictionCoefficient = clothRoll.realValue();
    for (KoruPhysics::PhysicsBody* body : world.physicsBodies())
        ApplyToBody(*body);
}

void TablePhysics::ApplyToBody(KoruPhysics::PhysicsBody& body) const {
    const auto* ball = body.GetUserData<PoolBall>();
    // The prefix takes in rails and lips alike. Bodies that are neither cushion nor ball keep
    // their material.
    const bool isCushion = body.tag.starts_with("TableColliders"), isBall = ball || body.tag == "PoolBall";
    if (!isCushion && !isBall) return;

    // Where a ball meets a cushion, the cushion's values count.
    KoruPhysics::PhysicsBodyDefinition& material = *body.physicsDefinitions;
    material.useVelocityFriction = false;
    material.useHeightOffsetInCollision = isCushion && !isBall;
    // Cushions get 1 and balls 0, which settles whose bounce, friction and height are used when
    // the two meet.
    const int priority = material.useHeightOffsetInCollision ? 1 : 0;
    material.coefficientOfRestitutionPriority = material.dynamicFrictionPriority =
        static_cast<float>(priority);
    material.radiusFractionAboveCentreOfCollisionPriority = priority;
    if (isBall) {
        // A body known as a ball only by its tag has no type to ask, so its throw setting stays as
        // it was.
        if (ball) material.applyThrow = ball->myType == PoolBallType::CueBall;
        material.restitutionCoefficient = ballBounciness.realValue();
        material.dynamicFrictionCoefficient = ballStickiness.realValue();
        material.rotationAroundYAxisDragDeceleration = rotationAroundYAxisDragDeceleration;
        return;
    }
    // Lips differ from rails in bounce alone, and only with the switch on.
    const bool isLip = useDifferentValueForLips && body.tag == "TableCollidersLip";
    material.restitutionCoefficient = (isLip ? lipBounciness : railBounciness).realValue();
    material.dynamicFrictionCoefficient = railStickiness.realValue();
    material.heightOffsetRadiusFactor = railHeight.realValue();
}

/*
 * Lists the fields of the physics types for content, from outside those types. Each list function
 * pairs a string of names with references to the members, Record wraps such a function in a field
 * type, and the FieldTypeOf overloads hand that out by type. To add a type, write a list function
 * and an overload, and declare the overload in the header.
 */
#include "table/world/PhysicsFields.h"

namespace KoruPhysics {

namespace {

// The list function is a template argument, so the lambda captures nothing and can be part of a
// constant. Each pair of type and function has one static record, and the reference returned stays
// good for the whole run.
template<class T, void (*list)(T&, FieldList&)> const FieldType& Record() {
    static constexpr RecordType type(
        [](void* record, FieldList& fields) { list(*static_cast<T*>(record), fields); });
    return type;
}

void ListMaterial(PhysicsBodyDefinition& m, FieldList& list) {
    // Names and members stand in the same order, eleven of each; a new field has to go into the
    // same place in both.
    list.Add("dynamicFrictionCoefficient, rollingFrictionCoefficient, restitutionCoefficient, "
             "dynamicFrictionPriority, coefficientOfRestitutionPriority, "
             "rotationAroundYAxisDragDeceleration, applyThrow, useHeightOffsetInCollision, "
             "heightOffsetRadiusFactor, useVelocityFriction, frictionCoefficients",
             {m.dynamicFrictionCoefficient, m.rollingFrictionCoefficient, m.restitutionCoefficient,
              m.dynamicFrictionPriority, m.coefficientOfRestitutionPriority,
              m.rotationAroundYAxisDragDeceleration, m.applyThrow, m.useHeightOffsetInCollision,
              m.heightOffsetRadiusFactor, m.useVelocityFriction, m.frictionCoefficients});
}

void ListBody(PhysicsBody& body, FieldList& list) {
    // Shape and pose are left out; KoruPBody fills them in from the scene.
    list.Add("type, tag, physicsDefinitions", {body.type, body.tag, body.physicsDefinitions});
}

void ListWorld(PhysicsWorld& w, FieldList& list) {
    // The constants are reached through a pointer that must be set before the fields are listed.
    // Gravity and cloth belong to them, though content writes both as fields of the world.
    PhysicsConstants& constants = *w.worldConstants;
    list.Add("maxCollisionSubsteps, resolverVersion, minDistanceForContact, useForceResolution, "
             "useImprovedMultiBodyResolution, updateAngularVelocityInMultiBodyResolution, "
             "exitOnFirstChanceInForceResolution, totalStepsInForceResolution, breakStiffnessPower, "
             "useBroadPhase, gravity, cloth",
             {w.maxCollisionSubsteps, w.resolverVersion, w.minDistanceForContact, w.useForceResolution,
              w.useImprovedMultiBodyResolution, w.updateAngularVelocityInMultiBodyResolution,
              w.exitOnFirstChanceInForceResolution, w.totalStepsInForceResolution, w.breakStiffnessPower,
              w.useBroadPhase, constants.gravity, constants.floorPhysicsDefinitions});
}

void ListSphere(SphereShape& sphere, FieldList& list) {
    list.Add("radius, mass, isTrigger", {sphere.radius, sphere.mass, sphere.isTrigger});
}

void ListLine(LineShape& line, FieldList& list) {
    list.Add("point1, point2, usesNormal, normal", {line.point1, line.point2, line.usesNormal, line.normal});
}

} // namespace

// The pointer has no name and is not read: its type alone picks the overload.
const FieldType& FieldTypeOf(PhysicsBodyDefinition*) {
    return Record<PhysicsBodyDefinition, &ListMaterial>();
}
const FieldType& FieldTypeOf(PhysicsBody*) { return Record<PhysicsBody, &ListBody>(); }
const FieldType& FieldTypeOf(PhysicsWorld*) { return Record<PhysicsWorld, &ListWorld>(); }
const FieldType& FieldTypeOf(SphereShape*) { return Record<SphereShape, &ListSphere>(); }
const FieldType& FieldTypeOf(LineShape*) { return Record<LineShape, &ListLine>(); }

} // namespace KoruPhysics

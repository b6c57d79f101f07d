#pragma once

#include "base/EnumNames.h"
#include "engine/data/FieldType.h"
#include "physics/PhysicsWorld.h"

// How content writes the things of the physics, which itself knows no content.
namespace KoruPhysics {

ENUM_NAMES(PhysicsBodyType, StaticBody, DynamicBody)

const FieldType& FieldTypeOf(PhysicsBodyDefinition*);
const FieldType& FieldTypeOf(PhysicsBody*); // what it is made of, not where it is
const FieldType& FieldTypeOf(PhysicsWorld*);
const FieldType& FieldTypeOf(SphereShape*);
const FieldType& FieldTypeOf(LineShape*);

} // namespace KoruPhysics

#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "table/world/PhysicsFields.h"

// Gives a scene object a shape in the physics: a ball, a piece of cushion, a jaw, a pocket.
class KoruPShape : public Component {
public:
    // The authored shape itself, for a body that moves with its object.
    virtual std::shared_ptr<KoruPhysics::Shape> shape() { return {}; }
    // A new one for a body that stands still, with the object's scale worked in.
    virtual std::shared_ptr<KoruPhysics::Shape> CreateShapeForEngine() const { return {}; }

    void ListFields(FieldList& list) { Component::ListFields(list); }
};

class KoruPLineCollider : public KoruPShape {
public:
    std::shared_ptr<KoruPhysics::LineShape> line = std::make_shared<KoruPhysics::LineShape>();
    FIELDS(KoruPLineCollider, Component, line)

    std::shared_ptr<KoruPhysics::Shape> shape() override { return line; }
    std::shared_ptr<KoruPhysics::Shape> CreateShapeForEngine() const override;
    // A point of the line, scaled like the object and turned as it is.
    Vector3 TransformLinePoint(Vector3 linePoint) const;
};

// One body of all lines below it: a jaw, or a cushion with its bends.
class KoruPCompositeLineCollider : public KoruPShape {
public:
    FIELDS(KoruPCompositeLineCollider, Component)

    std::shared_ptr<KoruPhysics::Shape> shape() override { return CreateShapeForEngine(); }
    std::shared_ptr<KoruPhysics::Shape> CreateShapeForEngine() const override;
};

class KoruPSphereCollider : public KoruPShape {
public:
    std::shared_ptr<KoruPhysics::SphereShape> sphere = std::make_shared<KoruPhysics::SphereShape>();
    FIELDS(KoruPSphereCollider, Component, sphere)

    std::shared_ptr<KoruPhysics::Shape> shape() override { return sphere; }
    std::shared_ptr<KoruPhysics::Shape> CreateShapeForEngine() const override;
};

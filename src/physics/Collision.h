#pragma once

#include "physics/PhysicsBody.h"

#include <string_view>

namespace KoruPhysics {

// One of the two bodies of a collision: how it arrived, and how it leaves.
struct CollidingBody {
    PhysicsBody* body = nullptr;
    Transform transformAtCollision;     // on the table plane
    MotionParams motionBeforeCollision; // when the collision was found
    MotionParams motionResolution;      // these two are written by the resolver
    Transform transformResolution;

    float mass() const { return body->shape->mass; }
    void ApplyResolution() {
        body->currentTransform = transformResolution;
        body->myMotion = motionResolution;
    }
};

// A contact between two bodies. A plain value: a copy may be kept, changed and resolved without touching the
// table. body1 is a ball (or a pocket's sphere); look at both to find a certain one.
struct Collision {
    CollidingBody body1, body2;
    bool isColliding = false;
    int resolverVersion = 0; // the world's, once it raises the collision
    Vector3 collisionPoint;
    float timeOfImpact = 0;             // fraction of the tested movement, 0 when the two already touched
    float currentWorldTimeOfImpact = 0; // seconds
    bool isCanceled = false;            // a listener's veto: nothing is resolved

    PhysicsBody* collidingBody1() const { return body1.body; }
    PhysicsBody* collidingBody2() const { return body2.body; }
    Vector3 collidingBody1PositionAtCollision() const { return body1.transformAtCollision.position; }
    Vector3 collidingBody2PositionAtCollision() const { return body2.transformAtCollision.position; }

    bool ContainsBody(const PhysicsBody* body) const { return body1.body == body || body2.body == body; }
    PhysicsBody* OtherBody(const PhysicsBody* body) const {
        return body == body1.body ? body2.body : body1.body;
    }
    const CollidingBody& CollidingBodyForBody(const PhysicsBody* body) const {
        return body == body1.body ? body1 : body2;
    }
    const CollidingBody& OtherCollidingBody(const PhysicsBody* body) const {
        return body == body1.body ? body2 : body1;
    }
    bool ContainsTag(std::string_view tag) const { return body1.body->tag == tag || body2.body->tag == tag; }
    // The second one when neither carries the tag.
    const CollidingBody& CollidingBodyForTag(std::string_view tag) const {
        return body1.body->tag == tag ? body1 : body2;
    }

    void SetMotionsBeforeCollisions();

    // Works out how both leave, without moving them.
    void ResolveCollision();
    void ResolveCollisionAndApply();
};

} // namespace KoruPhysics

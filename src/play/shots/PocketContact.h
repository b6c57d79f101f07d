#pragma once

#include "physics/Collision.h"
#include "play/PoolGameType.h"

// A ball at the mouth of a pocket.
struct PocketContact {
    KoruPhysics::PhysicsBody* pocket = nullptr; // none: it was something else
    KoruPhysics::PhysicsBody* body = nullptr;   // what drops
    Vector3 direction;                          // into the pocket

    static PocketContact Of(const KoruPhysics::Collision& collision) {
        PocketContact contact;
        for (const KoruPhysics::CollidingBody* side : {&collision.body1, &collision.body2}) {
            if (side->body->tag != PoolGameType::PocketTag) continue;
            contact.pocket = side->body;
            contact.body = collision.OtherBody(side->body);
            contact.direction = (side->transformAtCollision.position - collision.collisionPoint).Normalized();
        }
        return contact;
    }
    explicit operator bool() const { return pocket; }
};

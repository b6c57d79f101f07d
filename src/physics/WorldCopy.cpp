#include "physics/WorldCopy.h"

namespace KoruPhysics {

void WorldCopy::CopyFrom(const PhysicsWorld& source) {
    static_cast<PhysicsWorldSettings&>(world) = source;
    copied.clear();
    size_t used = 0;
    for (PhysicsBody* original : source.physicsBodies()) {
        PhysicsBody* body = original;
        if (original->isDynamic()) {
            if (used == balls.size()) balls.push_back(std::make_unique<PhysicsBody>(*original));
            body = balls[used++].get();
            *body = *original;
            body->turns = false;
        }
        copied.push_back(
            {original, body, {original->myMotion, original->currentTransform}, original->isActive});
    }
    Restore();
}

void WorldCopy::Restore() {
    world.ClearAllBodies();
    for (const Copied& entry : copied) {
        if (entry.body != entry.original) {
            entry.body->currentTransform = entry.start.transform;
            entry.body->myMotion = entry.start.motion;
            entry.body->isActive = entry.wasActive;
        }
        world.AddPhysicsBody(entry.body);
    }
}

PhysicsBody* WorldCopy::CopyOf(const PhysicsBody* original) const {
    for (const Copied& entry : copied)
        if (entry.original == original) return entry.body;
    return nullptr;
}

} // namespace KoruPhysics

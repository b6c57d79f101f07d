#pragma once

#include "physics/PhysicsWorld.h"

#include <memory>
#include <vector>

namespace KoruPhysics {

// A second table to try strikes on: balls of its own, everything else shared with the world it was taken
// from. Copy once, then strike, step and Restore as often as needed; that allocates nothing. The same strike
// ends in the same bits here and there.
class WorldCopy {
public:
    PhysicsWorld world; // its listeners are its own

    void CopyFrom(const PhysicsWorld& source);
    // Every ball back to where it was when copied, with the motion it had, those taken out included.
    void Restore();

    // Nothing when the original was not in the source. Cushions and pockets are their own copies.
    PhysicsBody* CopyOf(const PhysicsBody* original) const;

private:
    struct Copied {
        const PhysicsBody* original;
        PhysicsBody* body;
        TransformAndMotion start;
        bool wasActive;
    };
    std::vector<Copied> copied;                      // in the source's order
    std::vector<std::unique_ptr<PhysicsBody>> balls; // kept for the next copy
};

} // namespace KoruPhysics

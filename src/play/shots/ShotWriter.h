#pragma once

#include "play/shots/CollisionEvent.h"

class BallTable;
struct HitInfo;

// Writes into the book of a shot what its balls touch, whichever world they roll in. Whoever listens to that
// world hands on every collision, and then does what is its own: balls drop in the match, in a search they
// are gone.
struct ShotWriter {
    bool isResolving = true; // the book tells how balls come off; else the world alone knows, later

    // None for what no book mentions. Nothing is resolved at a pocket, and a body that cannot drop stands
    // still.
    CollisionEvent* Write(HitInfo& book, KoruPhysics::Collision& collision) const;

    // A ball had rattled in the jaws of a pocket and comes out again here. So many metres of rail belong to a
    // pocket; the collision is resolved.
    static bool IsEscape(const KoruPhysics::Collision& collision, const BallTable& table, float jaws);
};

#pragma once

#include "ai/PlayerPositioningInfo.h"
#include "physics/PhysicsWorld.h"

// Looks for the best place behind a ball to play it in a given direction: nearly straight, and with room to
// aim and to give the ball spin.
class CuePositionSearch {
public:
    // The ball to place is struck; it may still lie anywhere.
    CuePositionSearch(KoruPhysics::PhysicsWorld& world, const KoruPhysics::PhysicsBody& cueBall,
                      float radius);

    struct Place {
        Vector3 cuePosition;
        Vector3 collisionPosition; // of the cue ball, when it meets the other
    };
    // Without any good place the cue ball lies against the ball itself.
    Place FindCueballPosition(Vector3 objectBallPosition, Vector3 pocketToObjectBallDirection);

private:
    // Up to the first thing in the way. Lengths in balls.
    struct AvailableSpace {
        float maxSpace = INFINITY;
        float tangentCoverage = 0; // how squarely it meets that
        bool isFirstCollisionLip = false;
    };
    AvailableSpace getAvailableSpaceInfo(Vector3 start, Vector3 direction);

    float findBestCueDistance(float space) const;
    float getSpinPenalty(const AvailableSpace& space, float distance) const;
    float getAimPenalty(float distance) const;

    KoruPhysics::PhysicsWorld& world;
    const KoruPhysics::PhysicsBody& cueBall;
    const float radius;
    const PlayerPositioningInfo& info;
};

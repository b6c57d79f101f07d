#pragma once

#include "physics/Collision.h"
#include "play/BallPocketState.h"

#include <vector>

class PoolAIPlayer;

// A ball that a straight strike reaches first.
struct HittableBall {
    Ref<PoolBall> ball;
    Vector3 direction;
    float angle = 0;
    float offset = 0; // beside the middle of the ball, in radii
    KoruPhysics::Collision collision;
};

// What an opponent at pool sees before it thinks: the balls that it may play, those that it can reach, and
// the pots, easiest first. The first two become the player's availableBalls and hittableBalls.
namespace SearchDefinition {
std::vector<BestPoolBallResult> ExploreTable(PoolAIPlayer& player, Vector3 cuePosition);
// The same for one ball and pocket alone.
std::vector<BestPoolBallResult> ExploreTableWithStateGiven(PoolAIPlayer& player, const BallPocketState& state,
                                                           Vector3 cuePosition);
} // namespace SearchDefinition

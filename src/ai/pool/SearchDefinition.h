#pragma once

#include "ai/HittableBall.h"
#include "rules/framework/TableStateCheck.h"

class PoolAIPlayer;

// What an opponent at pool sees before it thinks: the balls that it may play, those that it can reach, and
// the pots, easiest first. The first two become the player's availableBalls and hittableBalls.
namespace SearchDefinition {
std::vector<BestPoolBallResult> ExploreTable(PoolAIPlayer& player, Vector3 cuePosition);
// The same for one ball and pocket alone.
std::vector<BestPoolBallResult> ExploreTableWithStateGiven(PoolAIPlayer& player, const BallPocketState& state,
                                                           Vector3 cuePosition);

// The ten easiest pots in the player's eyes, easiest first; on the match's table or on another.
struct Sight {
    const TableStateCheck::Bodies& balls;
    const KoruPhysics::PhysicsBody& cueBall;
    Vector3 cuePosition;
    KoruPhysics::PhysicsWorld& world;
};
const std::vector<BestPoolBallResult>& FindPots(const PoolAIPlayer& player, const Sight& sight,
                                                TableStateCheck& check);
} // namespace SearchDefinition

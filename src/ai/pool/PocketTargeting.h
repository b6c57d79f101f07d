#pragma once

#include "base/Vector.h"

class PoolAIPlayer;
class PoolBall;
struct SimResult;
struct TablePocket;

// Which pocket a strike that was tried is for, told from what happened in it. Opponents call it.
namespace PocketTargeting {

// None when the strike leads nowhere near a ball that may be hit.
const TablePocket* GetTargetedPocket(const PoolAIPlayer& player, const SimResult& simResult);
const TablePocket* PocketNextTo(const PoolAIPlayer& player, const PoolBall& ball);

// The ball that the cue ball hits or passes most closely.
struct ClosestBallToCuePathResult {
    PoolBall* poolball = nullptr;
    Vector3 projectionPosition; // the cue ball's place then
    Vector3 poolballPosition;
    float distance = 0; // 0 for a hit
};
ClosestBallToCuePathResult GetClosestAvailableBallFromCuePath(const PoolAIPlayer& player,
                                                              const SimResult& simResult);

struct TrajectoryProjectionResult {
    float distance = 0; // of the point from the line
    Vector3 projectionPoint;
};
// From a way that is none, the distance is that to its point.
TrajectoryProjectionResult FindTrajectoryProjection(Vector3 p1, Vector3 p2, Vector3 q);

} // namespace PocketTargeting

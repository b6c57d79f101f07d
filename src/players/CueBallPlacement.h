#pragma once

#include "play/PoolPlayerBase.h"
#include "play/turns/CueBallRepositionBounds.h"

#include <optional>

class BallTable;

// Where a player with ball in hand can put the ball.

// The nearest place that the turn allows.
Vector3 GetClosestPosition(const CueBallRepositionBounds& bounds, Vector3 position, const BallTable& table,
                           float ballRadius);
// No other ball lies there, not even touching.
bool CanPlaceBallAt(Vector3 position, const PoolBall& ball, const PoolBalls& balls);
// The wanted place if it is free, else a free one beside the ball that takes it; none when there is no room.
std::optional<Vector3> FindPlaceForBall(const PoolPlayerBase& player, Vector3 desired,
                                        const std::optional<CueBallRepositionBounds>& bounds, int directions);

#pragma once

#include "base/Vector.h"
#include "play/PoolBallType.h"
#include "play/Rules.h"

#include <vector>

class BallTable;
class PoolBall;
struct TableConfig;

// Where the balls of a rack lie, and which ball lies where.
namespace Rack {

// Row after row from the first ball on, which lies two radii behind the pink spot. The fifth position is the
// middle of the third row; pool racks are moved until it lies on the eight-ball's spot.
std::vector<Vector3> GetRedPositions(const BallTable& table, float ballRadius, float y, int count);
std::vector<Vector3> GetRedPositions(const BallTable& table, const PoolBall& cueBall, int count);
// Rows of 1, 2, 3, 2, 1 and the like.
std::vector<Vector3> GetRedPositionsDiamond(const BallTable& table, float ballRadius, float y, int rowsCount);
std::vector<Vector3> GetRedPositionsDiamond(const BallTable& table, const PoolBall& cueBall, int rowsCount);
// Six balls around the foot spot.
std::vector<Vector3> GetHexagonRackPosition(const TableConfig& table);

// The kinds in the order of the positions. Snooker has none.
std::vector<PoolBallType> CreateBallIndices(RulesName rulesName, int numBalls);

} // namespace Rack

#include "table/PoolBallLooks.h"

#include "table/BallTable.h"

#include <algorithm>

DESCRIBED(PoolBallLooks)

const MaterialForBallType* PoolBallLooks::GetMaterialForBallType(PoolBallType type) const {
    const auto found = std::ranges::find(materialsForBalls, type, &MaterialForBallType::type);
    return found == materialsForBalls.end() ? nullptr : &*found;
}

void PoolBallLooks::CopyFromTable() {
    if (tableToCopyFrom) materialsForBalls = tableToCopyFrom->materialsForBalls;
}

/*
 * Finds the material for a kind of ball in its own list first, then along the chain of others.
 */
#include "table/PoolBallLooks.h"

#include "table/BallTable.h"

#include <algorithm>

DESCRIBED(PoolBallLooks)

const MaterialForBallType* PoolBallLooks::GetMaterialForBallType(PoolBallType type) const {
    const auto found = std::ranges::find(materialsForBalls, type, &MaterialForBallType::type);
    // Points into the list, so it must not be kept across CopyFromTable.
    if (found != materialsForBalls.end()) return &*found;
    return others ? others->GetMaterialForBallType(type) : nullptr;
}

void PoolBallLooks::CopyFromTable() {
    if (tableToCopyFrom) materialsForBalls = tableToCopyFrom->materialsForBalls;
}

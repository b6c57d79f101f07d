#pragma once

#include "base/Vector.h"

#include <vector>

class PoolMatch;

// The racks of all pool games, as the match's parameters want them.
namespace PoolRack {

void CreateBalls(PoolMatch& match);
// Back into the same rack, each ball where it lay.
void ReshuffleBalls(PoolMatch& match);

} // namespace PoolRack

#pragma once

class PoolMatch;

// The racks of all pool games.
namespace PoolRack {

void CreateBalls(PoolMatch& match); // as the match's parameters want them

} // namespace PoolRack

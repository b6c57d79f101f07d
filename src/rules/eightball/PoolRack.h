#pragma once

#include "base/Vector.h"

#include <vector>

class PoolMatch;

// The racks of all pool games.
namespace PoolRack {

void CreateBalls(PoolMatch& match); // as the match's parameters want them

// A whole table, cue ball and all, as the rules of the match have it: nine balls for nine-ball, seven for
// seven-ball, else fifteen. Snooker has no such rack.
void CreateBalls8BallPool(PoolMatch& match);

// Where the fifteen of a triangle lie, row after row.
std::vector<Vector3> Triangle(const PoolMatch& match);

} // namespace PoolRack

#pragma once

#include "base/Vector.h"
#include "table/model/TableShape.h"

#include <optional>

struct BallSetting;
struct Challenge;

TableShape TableOf(const Challenge& position);

// Where a ball of a position may lie: next to the place that is wished for, on the cloth, and clear of
// pockets and of all balls but `moved`. None when there is no room around.
std::optional<Vector3> FreePlace(const Challenge& position, const BallSetting* moved, Vector3 wish);

#pragma once

#include "base/Vector.h"
#include "play/PoolBallType.h"

#include <optional>

struct Challenge;

// Where a ball of a pool position may lie: next to the place that is wished for, on the cloth, and clear of
// pockets and of all balls of other kinds. None when there is no room around.
std::optional<Vector3> FreePlace(const Challenge& position, PoolBallType type, Vector3 wish);

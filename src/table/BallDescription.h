#pragma once

#include "foundation/localisation/L10NString.h"
#include "play/PoolBallType.h"

#include <string>
#include <vector>

// "3 red balls", "all the stripe balls", "ball 3 to 9": what a task is about. The first of the list decides,
// and for numbered balls the last one too.
std::string GetPoolBallsDescription(const std::vector<PoolBallType>& types, int amount, bool ifUseCount);
L10NString GetL10NBallsDescription(const std::vector<PoolBallType>& types, int amount, bool ifUseCount);

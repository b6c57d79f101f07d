#pragma once

#include "foundation/core/ScreenCall.h"

#include <functional>
#include <vector>

class PoolCueDefinition;

// Lets the person change the cue in the middle of a match. Every change of mind counts at once.
struct CueChoice {
    using Cues = std::vector<const PoolCueDefinition*>;
    using OnChosen = std::function<void(const PoolCueDefinition&)>;
    static inline const ScreenCall<const Cues&, const PoolCueDefinition*, OnChosen> Show; // and the one in hand
};

#pragma once

#include "base/Vector.h"

#include <optional>
#include <string>

// What an opponent has thought of in this turn, for the body that shows it.
struct AvailableResults {
    struct AnimationStateParameters {
        float power = 0, angle = 0; // 0 to 1; degrees
        Vector3 spin;
        Vector3 cuePosition;
        float difficulty = 0; // 0 to 1: it takes more time over a hard shot
    };
    std::optional<AnimationStateParameters> desiredStateParms; // the best so far
    std::string remark;                                        // that it makes on it
    bool isThinkingDone = false;
};

#pragma once

#include "base/Vector.h"
#include "engine/core/Completion.h"

namespace MatchDisplay {

// A cue ball is spent.
class UICueBallAnimation {
public:
    virtual ~UICueBallAnimation() = default;
    virtual void Show(Vector3 worldBallPosition, Completion<> onComplete) { onComplete(); }
};

} // namespace MatchDisplay

#pragma once

#include "base/Vector.h"

namespace MatchDisplay {

class TouchAnimation {
public:
    virtual ~TouchAnimation() = default;
    virtual void SetToWorldPosition(Vector3) {}
    virtual void Show() {}
};

} // namespace MatchDisplay

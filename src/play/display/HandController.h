#pragma once

#include "base/Vector.h"

namespace MatchDisplay {

class HandController {
public:
    virtual ~HandController() = default;
    virtual void Show(Vector3 from, Vector3 to, bool repeat) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay

#pragma once

#include "play/PoolBallType.h"

namespace MatchDisplay {

// The numbers of the balls, while a player aims.
class OverBallsNumberOverlay {
public:
    virtual ~OverBallsNumberOverlay() = default;
    virtual void Init(const PoolBalls& availableBalls) {} // they come into view with Show
    virtual void Show() {}
    virtual void SetActive(bool) {} // for a moment
    virtual void Hide() {}          // and forgets the balls
};

} // namespace MatchDisplay

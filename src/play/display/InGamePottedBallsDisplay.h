#pragma once

struct HitInfo;

namespace MatchDisplay {

class InGamePottedBallsDisplay {
public:
    virtual ~InGamePottedBallsDisplay() = default;
    virtual void Show(HitInfo&, float maxTime) {} // negative: the whole shot
    virtual void Hide() {}
};

} // namespace MatchDisplay

#pragma once

namespace MatchDisplay {

// Tells that somebody far away is aiming.
class NewsTicker {
public:
    virtual ~NewsTicker() = default;
    virtual void ShowWithAnimationIfNotVisible() {}
    virtual void Hide() {}
};

} // namespace MatchDisplay

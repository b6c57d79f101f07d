#pragma once

namespace MatchDisplay {

// Lies over the table while a shot runs backwards.
class StaticRewindAnimation {
public:
    virtual ~StaticRewindAnimation() = default;
    virtual void Show() {}
    virtual void Hide() {}
};

} // namespace MatchDisplay

#pragma once

namespace MatchDisplay {

// The last seconds of a turn, in large figures.
class BigTimeLabel {
public:
    virtual ~BigTimeLabel() = default;
    virtual void SetTimeRemaining(float seconds, float before) {} // before: at the last call
    virtual void SetActive(bool) {}
};

} // namespace MatchDisplay

#pragma once

#include <string>

namespace MatchDisplay {

// "Snookered", or the cue ball in hand.
class SnookeredLabel {
public:
    virtual ~SnookeredLabel() = default;
    virtual void Show(const std::string&) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay

#pragma once

#include <functional>

namespace MatchDisplay {

// Asks for the balls to be put back after a miss.
class ReplayShotButton {
public:
    virtual ~ReplayShotButton() = default;
    virtual void SetOnClick(std::function<void()>) {} // in place of the one before
    virtual void Show() {}
    virtual void UpdateFill(float) {}
    virtual void SetSeenFromAbove(bool) {} // the table, whose balls must not be covered
    virtual void Hide() {}
};

} // namespace MatchDisplay

#pragma once

#include "engine/core/Completion.h"

#include <string>

namespace MatchDisplay {

// In the middle of the screen, until it is hidden.
class UIAnimateMessage {
public:
    virtual ~UIAnimateMessage() = default;
    virtual void ShowLabel(const std::string&, Completion<> onComplete) { onComplete(); }
    virtual void ShowAnimation(const std::string& spriteName, int score, Completion<> onComplete) {
        onComplete();
    }
    virtual void ShowStar(bool isElite) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay

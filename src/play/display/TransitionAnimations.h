#pragma once

#include "engine/core/Completion.h"

#include <string>

namespace MatchDisplay {

// Covers the screen: `middle` comes while nothing can be seen.
class TransitionAnimations {
public:
    virtual ~TransitionAnimations() = default;
    virtual void Show(Completion<> middle, Completion<> onComplete) {
        middle();
        onComplete();
    }
    virtual void ShowLabel(const std::string&, const std::string&, Completion<> onComplete) { onComplete(); }
    virtual void Hide() {}
};

} // namespace MatchDisplay

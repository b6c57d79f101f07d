#pragma once

#include "base/Vector.h"
#include "engine/core/Completion.h"

#include <string>

namespace MatchDisplay {

// Texts that fly from the table to a player's score.
class UIScoreLabelsControl {
public:
    virtual ~UIScoreLabelsControl() = default;
    virtual void Show(const std::string&, Vector3 worldPosition, int player, Completion<> onComplete) {
        onComplete();
    }
    virtual void StopAll() {}
};

} // namespace MatchDisplay

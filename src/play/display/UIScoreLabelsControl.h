#pragma once

#include "base/Vector.h"
#include "engine/core/Completion.h"

#include <string>

namespace MatchDisplay {

// Texts that fly from the table to a player's score.
class UIScoreLabelsControl {
public:
    static constexpr int StageScore = 2, StageMoves = 3; // in place of a player, on the board of a stage

    virtual ~UIScoreLabelsControl() = default;
    virtual void Show(const std::string&, Vector3 worldPosition, int player, Completion<> onComplete) {
        onComplete();
    }
    virtual void StopAll() {}
};

} // namespace MatchDisplay

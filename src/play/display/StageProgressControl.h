#pragma once

#include "play/IStage.h"

#include <memory>

namespace MatchDisplay {

// How far an attempt at a stage has come.
struct StageProgress {
    int score = 0, ballsPotted = 0;
    int stars = 0;        // that it is worth by now
    int cueBallsLeft = 0; // with the one in play
};

// The board of an attempt: the way to its stars, the cue balls left, and the goals beside it.
class StageProgressControl {
public:
    virtual ~StageProgressControl() = default;
    virtual void Init(std::shared_ptr<Challenge>, std::shared_ptr<IStage>, bool isElite) {} // and shows it
    virtual void Show(const StageProgress&) {}
    virtual void ShowGoals(const std::vector<std::shared_ptr<StageChallenge>>&) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay

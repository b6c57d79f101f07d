#pragma once

#include "engine/core/Completion.h"
#include "play/display/StageProgressControl.h"

#include <memory>
#include <string>

struct Challenge;

namespace MatchDisplay {

// An attempt that has ended without a star.
struct LostAttempt {
    std::shared_ptr<Challenge> challenge;
    std::string name; // of the stage
    StageStars stars = StageStars::None;
    const StarScoreDescriptor* starScores = nullptr;
    StageProgress progress;
    std::string time;              // played
    int potsMissing = 0;           // for the first star, or for a clear table where there are none
    bool isTooLate = false;        // the clock has ended it
    std::shared_ptr<IStage> stage; // takes energy for a new try; none: it is free
    bool hasCostChip = false;      // has taken a play chip
};

// Tells the player so, and what a new try costs. True when he wants one. Whoever is not asked tries again.
class NoStarScreen {
public:
    virtual ~NoStarScreen() = default;
    virtual void Show(const LostAttempt&, Completion<bool> onAnswer) { onAnswer(true); }
    virtual void Hide() {} // without an answer
};

} // namespace MatchDisplay

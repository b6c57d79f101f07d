#pragma once

#include "play/stages/IStage.h"

#include <memory>
#include <optional>
#include <string>

struct PlayerBreak;

namespace MatchDisplay {

// How far an attempt at a stage has come.
struct StageProgress {
    int score = 0;
    std::optional<float> part;    // of the way, where it isn't the part of the highest score
    int stars = 0;                // that it is worth by now
    int cueBallsLeft = 0;         // with the one in play
    std::optional<int> movesLeft; // where they count in place of cue balls
    std::optional<float> secondsLeft, secondsPlayed; // where they count
    std::optional<IStage::PlayerState> toBeat;
};

enum class StageStars { None, Plain, Elite };

// The board of an attempt: the way to its stars, the cue balls left, and the goals beside it.
class StageProgressControl {
public:
    virtual ~StageProgressControl() = default;
    // And shows it. Some stages have scores of their own for their stars.
    virtual void Init(std::shared_ptr<Challenge>, const std::string& name, StageStars,
                      const StarScoreDescriptor* = nullptr) {}
    virtual void Show(const StageProgress&) {}
    virtual void ShowGoals(const std::vector<std::shared_ptr<StageChallenge>>&) {}
    virtual void ShowNextTarget(const std::string&) {} // beside the goals; empty: none
    virtual void SetSeenFromAbove(bool) {}             // the table, whose pockets must not be covered
    virtual void ShowBreak(const PlayerBreak*) {}      // the balls of the visit; none: nothing of it
    virtual void Hide() {}
};

} // namespace MatchDisplay

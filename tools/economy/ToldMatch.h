#pragma once

#include "play/PoolGameParams.h"
#include "play/stages/ChallengeScore.h"
#include "play/stages/StageChallenge.h"

#include <memory>

// A match that is over as soon as it begins. Whoever owns it hears of both, takes and pays what it costs and
// brings, and keeps the books.
class ToldMatch {
public:
    void Tell(std::shared_ptr<PoolGameParams> params, bool isWon, ChallengeScore score);
};

// A goal of a match that is reached in it.
std::shared_ptr<StageChallenge> ReachedGoal(const StageChallengeSetup& setup);

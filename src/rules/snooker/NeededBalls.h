#pragma once

#include "play/PoolBallType.h"

#include <vector>

class PoolGameType;

// Which balls a player of snooker still has to pot, in the order of potting.
namespace NeededBalls {

struct Balls {
    PoolBallType ballType = PoolBallType::UnknownType;
    int count = 0;
};
using BallSettings = std::vector<Balls>;

// The fewest after which score1 cannot be reached any more from score2, with so much at stake.
BallSettings GetBallSettingsForScore(const PoolGameType& game, int score1, int score2, int totalScore);
// ... that are worth so much.
BallSettings GetBallSettingsForScore(const PoolGameType& game, int score);
// ... that lead a player from one score to another.
BallSettings GetBallSettingsToGetToScore(const PoolGameType& game, int playerScore, int desiredScore);

} // namespace NeededBalls

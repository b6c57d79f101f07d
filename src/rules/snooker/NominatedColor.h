#pragma once

#include "play/PoolBallType.h"

#include <optional>
#include <span>

struct HitInfo;

// The ball on: what the striker must hit first and may pot.
struct NominatedColor {
    bool canUseAnyColorExceptRed = false; // after a red
    bool canUseAnyColor = false;          // a free ball
    std::optional<PoolBallType> color;    // otherwise this one

    // A free ball is none of them: whoever allows one asks canUseAnyColor.
    bool IsNominated(PoolBallType type) const {
        return canUseAnyColorExceptRed ? type != PoolBallType::RedBall : type == color;
    }
    // What a foul on it costs: 7 while it may be any colour.
    int FoulPoints() const {
        if (canUseAnyColorExceptRed) return GetScoreForBallType(PoolBallType::BlackBall);
        return color ? GetScoreForBallType(*color) : 1;
    }
};

// Follows from the table at the start of the shot and from the shots of the visit before it.
NominatedColor GetNominatedColor(const HitInfo& hit);

// Where turns begin with a named ball on, this is the next one: any colour after a red, else the lowest of
// the balls in play.
PoolBallType BallOn(std::span<const PoolBallType> ballsInPlay, bool isAfterRed);

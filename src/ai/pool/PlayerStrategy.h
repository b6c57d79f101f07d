#pragma once

#include "play/BallPocketState.h"

#include <optional>

class PoolAIPlayer;
struct TableConfig;

// Where an opponent at pool puts a cue ball that it has in hand.
class BeginnerPlayerStrategy {
public:
    struct PlaceCueOutputParams {
        Vector3 cuePosition;                  // on height 0; free, and where the turn allows it
        Vector3 collisionPosition;            // where it will meet the ball
        std::optional<BallPocketState> state; // the pot that it is for; none when nothing can be potted
    };
    // For the pot nearest to the difficulty that the player likes.
    static PlaceCueOutputParams PlaceCue(PoolAIPlayer& player, const PoolBalls& availableBalls);
};

// A first shot as content gives it, for every size of table: (0, 0) is the head spot, and the foot spot.
struct PlaceCueBreakParams {
    Vector2 cuePositionNormalized, collisionPointNormalized;
    Vector3 cuePosition, collisionPoint;

    void CueBreakPositionNormalizedToGlobal(const TableConfig& tableConfig);
};

#pragma once

#include "engine/data/Fields.h"

#include <string>

class BallTable;
class PoolBall;

// One table of the scene with the balls that go on it.
struct TableConfig {
    std::string name;
    Ref<BallTable> table;
    Ref<PoolBall> ballPrefab; // lies on the cloth, as all balls shall
    float scaleOverride = 1;  // of the balls

    FIELDS(TableConfig, NoBase, name, table, ballPrefab, scaleOverride)

    float origBallRadius() const;
    float ballRadius() const { return origBallRadius() * scaleOverride; }
    float ballY() const { return BallYForScale(scaleOverride); } // of ball centres
    float BallYForScale(float scale) const;
    float ballMass() const;
};

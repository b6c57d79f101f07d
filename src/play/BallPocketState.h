#pragma once

#include "base/Vector.h"
#include "play/PoolBallType.h"

class PocketDefinition;

namespace KoruPhysics {
class PhysicsBody;
}

// A pocket as the table has built it.
struct TablePocket {
    enum class Type { Middle, Side }; // Side: the corners
    friend ENUM_NAMES(Type, Middle, Side)

        Type type = Type::Middle;
    float angle = 0; // degrees around the table
    Ref<PocketDefinition> definition;
};

// How a ball would go into a pocket from where the cue ball lies. All positions are on height 0.
struct BallPocketState {
    Vector3 pocketPos; // to aim at
    Vector3 ballToPocketDirection;
    Vector3 ballPos;
    float ballToPocketDistance = 0;
    float dotWithBallDirection = 0; // cosine of the cut: 1 is straight
    float normDistanceToPot = 0;
    Ref<PoolBall> ball, cueBall;
    float angleDifficulty = 0;
    float blindShotDifficulty = 0;
    float effectivePotSizeDifficulty = 0;
    float dotBallToPocketFwd = 0;             // how squarely the pocket opens towards the ball
    KoruPhysics::PhysicsBody* body = nullptr; // of the ball
    const TablePocket* pocket = nullptr;
    bool inTable = false;  // the ball lies along a cushion
    bool hittable = false; // the pot is geometrically possible
    Vector3 cueToBallDirection;
    Vector3 cueToBallAimDirection; // to where the cue ball must meet the ball
    float cueToBallDistance = 0;
    Vector3 cuePos;
};

// A ball that can be reached, and how it can be potted.
struct BestPoolBallResult {
    Ref<PoolBall> pottableBall, touchableBall;
    BallPocketState pottableState;
    bool touchBallLeft = false, touchBallRight = false; // something is in the way on that side
};

// What the last strike was meant to pot.
struct HitBallState {
    Ref<PoolBall> attemptedPoolBall;
    float difficulty = 0; // lower is easier
    const TablePocket* pocket = nullptr;
};

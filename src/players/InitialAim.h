#pragma once

#include "play/PoolPlayerBase.h"
#include "rules/framework/TableStateCheck.h"

// Chooses what a person's aim begins with: a turn opens on a ball that can be played, seen from behind the
// cue.
class SelectInitialAimDirectionBase {
public:
    struct Result {
        float aimAngle = 0;
        Ref<PoolBall> aimingBall; // to strike
    };

    virtual ~SelectInitialAimDirectionBase() = default;
    // The player's present aim when there is nothing better.
    virtual Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player);

protected:
    TableStateCheck tableStateCheck;
};

// The nearest ball that can be potted, else one that can be hit.
class SelectInitialAimDirectionClasic : public SelectInitialAimDirectionBase {
public:
    Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player) override;
};

// Where any ball may be struck: the easiest pair of balls and pocket.
class SelectInitialAimDirectionSwitchableCue : public SelectInitialAimDirectionBase {
public:
    Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player) override;
};

// Whether a ball rolls freely from there to the point where it meets the other, and that one into its pocket.
bool IsPointReachableByBall(Vector3 point, const PoolBall& hitBall, const PoolBall& struckBall,
                            KoruPhysics::PhysicsWorld& world);
bool IsBallPocketStatePossible(const BallPocketState& state, KoruPhysics::PhysicsWorld& world);

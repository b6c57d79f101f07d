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
    // The player's present aim when there is nothing better. The pocket is the one that was called, if any.
    virtual Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player,
                                 const TablePocket* pocket = nullptr);

protected:
    TableStateCheck tableStateCheck;
};

// The nearest ball that can be potted, else one that can be hit.
class SelectInitialAimDirectionClasic : public SelectInitialAimDirectionBase {
public:
    Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player,
                         const TablePocket* pocket = nullptr) override;
};

// The easiest free pot, by how wide its pocket opens for what a hand may err; else the first ball.
class SelectInitialAimDirectionLine : public SelectInitialAimDirectionBase {
public:
    float touchBallDifficulty = 0.2f; // more to err for each side on which another ball is close

    Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player,
                         const TablePocket* pocket = nullptr) override;

    // -1 for a pot that cannot be missed, 1 for a pocket that is closed from there.
    static float ScoreForState(const BallPocketState& state, TableConfig& table);

    // Every pot that the cue ball has from where it lies, the easiest first.
    std::vector<BestPoolBallResult> pottableBalls;
    void InitPottableBalls(const PoolBalls& availableBalls, const PoolMatch& match);
    float ScoreForResult(const BestPoolBallResult& result, TableConfig& table) const;
    const BestPoolBallResult*
    FindBestPottableBallForBallType(PoolBallType type) const; // none when there is none
};

// The same by how hard people find the pot, and only into the called pocket.
class SelectInitialAimDirectionLineNewDifficulty : public SelectInitialAimDirectionBase {
public:
    Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player,
                         const TablePocket* pocket = nullptr) override;
};

// Where any ball may be struck: the easiest pair of balls and pocket.
class SelectInitialAimDirectionSwitchableCue : public SelectInitialAimDirectionBase {
public:
    Result GetAimingInfo(const PoolBalls& availableBalls, const PoolPlayerBase& player,
                         const TablePocket* pocket = nullptr) override;
};

// What a ball that rolls that way meets before any cushion; none when it is a cushion.
const PoolBall* FirstBallOnTheWay(const PoolPlayerBase& player, const PoolBall& rolling, Vector3 direction);

// The nearest aim with which the ball meets one of these first; without one, an aim that meets no ball.
float FindFairAim(const PoolPlayerBase& player, float angle, const PoolBalls& balls);

// Whether a ball rolls freely from there to the point where it meets the other, and that one into its pocket.
bool IsPointReachableByBall(Vector3 point, const PoolBall& hitBall, const PoolBall& struckBall,
                            KoruPhysics::PhysicsWorld& world);
bool IsBallPocketStatePossible(const BallPocketState& state, KoruPhysics::PhysicsWorld& world);

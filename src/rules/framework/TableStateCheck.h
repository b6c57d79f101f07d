#pragma once

#include "foundation/core/Singleton.h"
#include "physics/Collision.h"
#include "play/BallPocketState.h"

#include <optional>
#include <vector>

class BallTable;
class PoolMatch;
struct TableConfig;

namespace KoruPhysics {
class PhysicsWorld;
}

// Looks at a table as a player does: which ball goes into which pocket from here, what is in the way, and
// whether anything can be hit at all. Opponents and aim helpers ask the shared instance or one of their own;
// its lists are the answers, good until the next question.
class TableStateCheck : public Singleton<TableStateCheck> {
public:
    using BallPocketState = ::BallPocketState;
    using BestPoolBallResult = ::BestPoolBallResult;
    using Bodies = std::vector<KoruPhysics::PhysicsBody*>; // of balls, perhaps of a copied world

    std::vector<BallPocketState> ballPocketStates;
    std::vector<BestPoolBallResult> pottableBalls;

    // One ball and one pocket. `hittable` tells whether the pot is geometrically possible.
    static BallPocketState CreateBallPocketState(const TableConfig& tableConfig, const TablePocket& pocket,
                                                 Vector3 cuePosition, Vector3 ballPosition);

    // Into ballPocketStates, every ball with every pocket that it could go into:
    void FillBallPocketStates2(const Bodies& balls, const KoruPhysics::PhysicsBody& cueBall,
                               Vector3 cuePosition, const BallTable& table);
    void FillBallPocketStates2(const PoolBalls& balls, const PoolBall& cueBall, const BallTable& table);
    // any ball of the list may be struck,
    void FillBallPocketStatesWhenCueBallCanSwitch(const PoolBalls& balls, const BallTable& table);
    // or the cue ball may be put where the pot is straight.
    void FillBallPocketStatesWhenCueBallCanMove(const Bodies& balls, const BallTable& table);
    void FillBallPocketStatesWhenCueBallCanMove(const PoolBalls& balls, const BallTable& table);

    // Near, straight and valuable first; or by how squarely the ball meets the pocket.
    void SortByWeight();
    void SortByPocket();
    // Both at once, and every ball that lies ahead of the cue ball, whether the pot is possible or not.
    void CheckAndSortList(const PoolBalls& balls, const PoolBall& cueBall, const BallTable& table);
    void CheckAndSortList2(const PoolBalls& balls, const PoolBall& cueBall, const BallTable& table);

    // Into pottableBalls, in the order of the states: those with a free way to the ball and to the pocket.
    void FindPottableBalls(const std::vector<BallPocketState>& states,
                           const KoruPhysics::PhysicsBody& cueBall, Vector3 cuePosition,
                           KoruPhysics::PhysicsWorld& world, size_t maxEntries);
    // The first state that can be potted; without one only a ball that can be reached, if any.
    BestPoolBallResult SelectBestPoolBall(const KoruPhysics::PhysicsBody& cueBall,
                                          KoruPhysics::PhysicsWorld& world) const;
    // What to aim at when a turn begins; none without balls.
    PoolBall* GetSelectedBall(const PoolBalls& balls, const PoolMatch& match);

    // No straight way leads to any of the balls. Looks past each in checksForBallCount + 1 directions.
    static bool IsSnookered(const PoolBalls& balls, const PoolBall& cueBall, KoruPhysics::PhysicsWorld& world,
                            int checksForBallCount);

    // The ball reaches past the inner table: it lies along a cushion.
    static bool IsOutOfTable(Vector3 innerTableSize, Vector3 ballPosition, float ballRadius);

    struct ClosestPosition {
        Vector3 position;
        float distance = 0; // from where it was wanted
    };
    // On the way from the start, touching a ball that takes the desired place. None when there is no room.
    static std::optional<ClosestPosition>
    FindClosestAvailablePositionAlongTheLine(Vector3 start, Vector3 desired, PoolBall& ball,
                                             KoruPhysics::PhysicsWorld& world, const PoolBalls& balls,
                                             const BallTable& table);

private:
    void AddStates(const Bodies& balls, const KoruPhysics::PhysicsBody& cueBall, Vector3 cuePosition,
                   const BallTable& table);
    const Bodies& BodiesOf(const PoolBalls& balls);

    Bodies bodies; // of the balls asked for last
};

#pragma once

#include "physics/Motion.h"
#include "play/PoolBallType.h"

struct TableConfig;
class PoolMatch;

namespace KoruPhysics {
class PhysicsBody;
}

// Where one ball was, and as what. It refers to the live ball, so it is good within one match.
struct BallState {
    Ref<PoolBall> ball;
    bool isInGame = false;
    KoruPhysics::Transform transform;
    KoruPhysics::PhysicsBody* userData = nullptr; // the holder's own; not cloned
    bool isTypeSet = false;
    PoolBallType ballType = PoolBallType::Stripes;

    void SetFromBall(PoolBall& liveBall);
    // Puts the live ball back, out of a pocket if need be.
    void SetBallToState(PoolMatch& match) const;
    BallState Clone() const;

    // Same ball, in play or not, at the same place and turned the same way; its kind may differ.
    friend bool operator==(const BallState& a, const BallState& b) {
        return a.ball == b.ball && a.isInGame == b.isInGame && a.transform.position == b.transform.position &&
               a.transform.rotation == b.transform.rotation;
    }
};

// A position on the table, to be restored, compared, replayed or sent.
struct BoardState {
    std::vector<BallState> state; // in the order of the match's balls
    int score = 0;                // whatever the holder keeps with the position

    void RecordStatesFromMatch(PoolMatch& match); // leaves the score
    void SetState(PoolMatch& match) const;
    // Only shows the position: nothing of the physics moves.
    void SetTransforms(const TableConfig& tableConfig) const;

    void CopyFrom(const BoardState& other); // leaves the score
    BoardState Clone() const;               // takes it along

    BallState* GetBallState(const PoolBall* ball);
    BallState* GetCueBallState();
    // Object balls that are in play now, whatever was recorded.
    int numBallsInGame() const;

    friend bool operator==(const BoardState&, const BoardState&) = default;
};

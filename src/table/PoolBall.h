#pragma once

#include "engine/core/Component.h"
#include "physics/PhysicsBody.h"
#include "play/PoolBallType.h"

class PoolMatch;

// One ball on a table: its kind, its body in the physics, and whether it is in play.
class PoolBall : public Component, public KoruPhysics::PhysicsUserData {
public:
    PoolBallType myType = PoolBallType::UnknownType;
    bool inGame = false; // its body is in the match's world

    KoruPhysics::PhysicsBody& body() const { return *body_; }
    void SetBody(KoruPhysics::PhysicsBody& newBody); // which then leads back to this ball

    PoolBallType BallType() const { return myType; }
    void Init(PoolBallType type, PoolMatch* match) { myType = type; }

    // Keeps its place and comes to the height of the cloth.
    void MoveInGame(PoolMatch& match);
    // A potted ball stays visible while it falls.
    void MoveOutOfGame(PoolMatch& match, bool isVisible);

private:
    KoruPhysics::PhysicsBody* body_ = nullptr;
};

#include "table/PoolBall.h"

#include "engine/core/SceneObject.h"
#include "physics/PhysicsWorld.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "table/TableConfig.h"

void PoolBall::SetBody(KoruPhysics::PhysicsBody& newBody) {
    body_ = &newBody;
    newBody.userData = this;
}

void PoolBall::MoveInGame(PoolMatch& match) {
    inGame = true;
    Owner().SetActive(true);
    match.world->AddPhysicsBody(body_);
    body_->isActive = true;
    Vector3 position = GetTransform().Position();
    position.y = match.starter->selectedTableConfig->ballY();
    GetTransform().SetPosition(position);
}

void PoolBall::MoveOutOfGame(PoolMatch& match, bool isVisible) {
    inGame = false;
    Owner().SetActive(isVisible);
    match.world->RemovePhysicsBody(body_);
}

#include "table/TableConfig.h"

#include "engine/core/SceneObject.h"
#include "table/PoolBall.h"

float TableConfig::origBallRadius() const { return ballPrefab->body().shape->GetDistanceToSurface(); }

float TableConfig::BallYForScale(float scale) const {
    return ballPrefab->GetTransform().Position().y + (scale - 1) * origBallRadius();
}

float TableConfig::ballMass() const { return ballPrefab->body().shape->mass; }
